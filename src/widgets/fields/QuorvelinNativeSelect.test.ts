// @vitest-environment happy-dom
import { h, nextTick, render } from 'vue'
import { expect, test, vi } from 'vitest'
import QuorvelinNativeSelect from './QuorvelinNativeSelect.vue'

/**
 * The code 0 is there on purpose: choosing it must report null and not 0.
 */
const options = [
  { code: 0, name: 'None' },
  { code: 3, name: 'Three' },
]

/**
 * The given props come last, so a row can override the defaults. Each call renders into an element
 * of its own, and rows can't affect one another.
 */
function show(props: Record<string, unknown>) {
  const page = document.createElement('div')
  const report = vi.fn()
  render(
    h(QuorvelinNativeSelect, { options, optLabel: 'name', 'onUpdate:modelValue': report, ...props }),
    page,
  )
  return { select: page.querySelector('select')!, report }
}

test.each([
  ['a number kept as text', { optValue: 'code', modelValue: '3' }, 1],
  ['another copy of the record', { modelValue: { code: 3, name: 'Three' } }, 1],
  ['an unknown value', { optValue: 'code', modelValue: 7 }, -1],
  ['no value', { optValue: 'code', modelValue: null }, -1],
])('%s', async (_, props, index) => {
  const { select } = show(props)
  await nextTick()
  // The browser's -1 means that nothing is selected, not even the first option.
  expect(select.selectedIndex).toBe(index)
})

test.each([
  ['its value', { optValue: 'code' }, 1, 3],
  ['the whole record without one', {}, 1, options[1]],
  ['null for zero', { optValue: 'code' }, 0, null],
])('a choice reports %s', (_, props, index, value) => {
  const { select, report } = show(props)
  // Setting the index from a script fires no event, so the change is dispatched by hand.
  select.selectedIndex = index
  select.dispatchEvent(new Event('change'))
  expect(report.mock.calls).toEqual([[value]])
})
