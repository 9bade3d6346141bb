// @vitest-environment happy-dom
import { h, render, type VNodeProps } from 'vue'
import { expect, test } from 'vitest'
import QuorvelinEmployeePicker from './QuorvelinEmployeePicker.vue'

type Props = Partial<InstanceType<typeof QuorvelinEmployeePicker>['$props']> & VNodeProps

/**
 * The second surname appears in none of the expected texts, so chips do without it.
 */
const person = (_id: string, firstName: string, lastName: string) => ({
  _id,
  firstName,
  lastName,
  lastName2: 'Gil',
})
/**
 * 10 + 1 + 11 letters just fit. The third name has 23 and is cut to 19 letters and three dots, 22
 * again.
 */
const people = [
  person('a', 'Ana', 'Ruiz'),
  person('b', 'Bartolomeo', 'Castellanos'), // 22 letters
  person('c', 'Bartolomea', 'Castellanoss'),
]

// A filter with everybody chosen reads like one with nobody. An unknown id keeps its place as an
// empty chip. Stored people win over the ids, and even an empty list of them does, so Ana is not
// shown there.
test.each<[string, Props, string[]]>([
  ['a filter for nobody', { filter: true, pickerModel: [] }, ['show-employee-picker.anyone']],
  ['a filter for everybody', { filter: true, pickerModel: ['a', 'b', 'c'] }, ['show-employee-picker.anyone']],
  ['a filter for some', { filter: true, pickerModel: ['a'] }, ['Ana Ruiz']],
  ['long names', { pickerModel: ['b', 'c'] }, ['Bartolomeo Castellanos', 'Bartolomea Castella...']],
  ['someone who is gone', { pickerModel: ['x', 'a'] }, ['', 'Ana Ruiz']],
  ['the people stored with the record', { pickerModel: ['x'], historicModel: people[0] }, ['Ana Ruiz']],
  ['no people stored with it', { pickerModel: ['a'], historicModel: [] }, ['common.empty']],
  [
    'nobody',
    { pickerModel: [], emptytext: 'Choose', admin: true },
    ['show-employee-picker.administration', 'Choose'],
  ],
  ['nobody, and nothing to choose', { pickerModel: undefined, emptytext: 'Choose', disabled: true }, []],
])('%s', (_, props, texts) => {
  const page = document.createElement('div')
  // The case's properties come last, so that an undefined `pickerModel` also replaces the empty
  // list.
  render(h(QuorvelinEmployeePicker, { people, pickerModel: [], label: 'Approvers', ...props }), page)
  expect([...page.querySelectorAll('.field-box > *')].map((part) => part.textContent)).toEqual(texts)
})
