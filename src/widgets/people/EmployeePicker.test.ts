// @vitest-environment happy-dom
import {
  defineComponent,
  h,
  nextTick,
  ref,
  render,
  type Component,
  type SetupContext,
  type VNodeProps,
} from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { rootScope } from '@/core/rootScope'
import type { Employee } from '@/core/types'
import EmployeePicker from './EmployeePicker.vue'

/**
 * All properties are optional here, since `open` supplies the label and the model itself.
 */
type Props = Partial<InstanceType<typeof EmployeePicker>['$props']> & VNodeProps

// Ionic's elements draw themselves later than a test looks at them.
vi.mock('@ionic/vue', () => {
  // Gives a pair of name and component, which `Object.fromEntries` turns into the mocked module.
  // Each component draws an element named after itself, such as `IonButton`, with nothing but its
  // default slot; the selectors below rely on these names.
  const plain = (tag: string) => [tag, (_: unknown, { slots }: SetupContext) => h(tag, slots.default?.())]
  const names = [
    'Page',
    'Content',
    'Header',
    'Toolbar',
    'Buttons',
    'Button',
    'Searchbar',
    'Item',
    'Label',
    'Icon',
  ]
  return Object.fromEntries(names.map((name) => plain(`Ion${name}`)))
})

/** Modals lie in the page like anything else. */
vi.mock('../modals/modals', () => ({
  // Renders the loaded component into a `dialog` and answers with `close` and `closed`, which is
  // what callers of `openModal` work with.
  async openModal(load: () => Promise<{ default: Component }>, props: Record<string, unknown>) {
    const place = document.body.appendChild(document.createElement('dialog'))
    let end = () => {}
    // The executor runs at once, so `end` is the real resolver before anything can call `close`.
    const closed = new Promise<void>((resolve) => (end = resolve))
    const close = async () => {
      // Rendering null unmounts the component first; removing the element alone would leave it
      // running.
      render(null, place)
      place.remove()
      end()
    }
    render(h((await load()).default, { ...props, onClose: close }), place)
    return { close, closed }
  },
}))

const person = (_id: string, firstName: string, more = {}): Employee => ({ _id, firstName, ...more })
/**
 * The first one is the signed-in user. Ana's position and Bruno's address are there for the search
 * to find.
 */
const people = [
  person('me', 'Marta'),
  person('a', 'Ana', { contract_data: { position: 'Soldadora' } }),
  person('b', 'Bruno', { corporate_email: 'bruno@empresa.example' }),
  person('c', 'Carla'),
]
// Tests overwrite these fields, so each starts from the full list and an empty team, which
// restricts nothing.
beforeEach(() => Object.assign(rootScope, { all_people: people, employee: people[0], teamMatesIds: [] }))
// The selectors search the whole document and would otherwise find what an earlier test left.
afterEach(() => document.body.replaceChildren())

/**
 * Mounts the picker with its model held in a ref, clicks its button and waits until the chooser
 * lists somebody. What it returns reads the document anew at each call, so it shows the state
 * after a tap or a search.
 */
async function open(props: Props, picked?: string[] | string) {
  const model = ref<string[] | string | null | undefined>(picked)
  const page = document.body.appendChild(document.createElement('main'))
  // The render function reads `model.value`, so a pick travels up through the update event and
  // comes back to the picker as its new property.
  const Host = defineComponent(
    () => () =>
      h(EmployeePicker, {
        label: 'common.approvers',
        ...props,
        pickerModel: model.value,
        'onUpdate:pickerModel': (ids) => (model.value = ids),
      }),
  )
  render(h(Host), page)
  page.querySelector('button')?.click()
  // The first opening loads the chooser, which takes a busy machine its time.
  await vi.waitUntil(() => props.disabled || document.querySelector('dialog .person'), 10_000)

  const texts = (selector: string) =>
    [...document.querySelectorAll(selector)].map((part) => part.textContent?.trim())
  return {
    model,
    chips: () => texts('.person-chip'),
    names: () => texts('dialog .name'),
    async tap(name: string) {
      // Takes the first row that contains the text, so names in the tests must not be part of one
      // another.
      const row = [...document.querySelectorAll<HTMLElement>('dialog .person')].find((item) =>
        item.textContent?.includes(name),
      )
      row?.click()
      await nextTick()
    },
    async search(text: string) {
      const field = document.querySelector('dialog IonSearchbar')
      // On a plain element Vue listens for the hyphenated name of an `onIonInput` handler, hence
      // `ion-input`.
      field?.dispatchEvent(new CustomEvent('ion-input', { detail: { value: text } }))
      await nextTick()
    },
    ok: () => document.querySelector<HTMLElement>('dialog IonButton')?.click(),
  }
}

// After the title come the properties, the team and the names expected. A team may be given as ids
// or as records; an empty or undefined one leaves everybody on offer, and `fromEverybody` passes
// over a team that is set.
test.each<[string, Props, unknown, string[]]>([
  ['everybody', {}, [], ['Marta', 'Ana', 'Bruno', 'Carla']],
  ['all but the user', { omitMyself: true }, undefined, ['Ana', 'Bruno', 'Carla']],
  ['the team by ids', {}, ['a', 'c'], ['Ana', 'Carla']],
  ['the team by records', {}, [people[2]], ['Bruno']],
  ['everybody as a boss', { omitMyself: true, fromEverybody: true }, ['a'], ['Ana', 'Bruno', 'Carla']],
])('offers %s', async (_, props, teamMatesIds, names) => {
  // Has to come before `open`, since the list is drawn while it opens.
  Object.assign(rootScope, { teamMatesIds })
  expect((await open(props)).names()).toEqual(names)
})

test('a choice takes effect at once, and the page hears of it once it holds it', async () => {
  const heard: unknown[] = []
  const picker = await open(
    { onChange: () => heard.push(picker.model.value), onDismiss: () => heard.push('dismiss') },
    'c',
  )
  await picker.tap('Ana')
  // The chosen come first, Carla before Ana as they were picked, and the others follow in the
  // order of the list.
  expect(picker.names()).toEqual(['Carla', 'Ana', 'Marta', 'Bruno'])
  await picker.tap('Carla')
  picker.ok()
  // `onChange` notes the model as it stands at that moment. Were it called before the model's
  // update, the first entry would still be 'c'.
  expect(heard).toEqual([['c', 'a'], ['a'], 'dismiss'])
  expect(document.querySelector('dialog')).toBeNull()
})

// Upper and lower case count alike, a field nested in `contract_data` is searched too, and the
// blank at the end of the last text is ignored.
test.each([
  ['BRU', ['Bruno']],
  ['soldad', ['Ana']],
  ['empresa.example ', ['Bruno']],
])('the search finds "%s" in any field', async (text, names) => {
  const picker = await open({})
  await picker.search(text)
  expect(picker.names()).toEqual(names)
})

test('opening drops people who left, but nobody while the people are not loaded', async () => {
  const stored = [person('x', 'Xavier')]
  // With stored people given, both x, known from them alone, and y, known from nowhere, are
  // dropped; a stays.
  expect((await open({ historicModel: stored }, ['x', 'y', 'a'])).model.value).toEqual(['a'])
  // Rows of the former dialog would end the wait in `open` before the new chooser is there.
  document.body.replaceChildren()
  // Without stored people the unknown x is kept.
  expect((await open({}, ['x', 'a'])).model.value).toEqual(['x', 'a'])
  document.body.replaceChildren()
  rootScope.all_people = []
  expect((await open({ historicModel: stored }, ['x'])).model.value).toEqual(['x'])
})

test('more than eight people are counted where the page wants it', async () => {
  // Nine entries make eight chips and a rest of 9 - 8 = 1. The same id serves for all of them, as
  // repeated ids are not merged.
  const nine = Array.from({ length: 9 }, () => 'a')
  const eightNames = Array.from({ length: 8 }, () => 'Ana')
  expect((await open({ showSummary: true }, nine)).chips()).toEqual([
    ...eightNames,
    '+1 show-employee-picker.people',
  ])
})

test('a disabled field opens nothing', async () => {
  // `open` does not wait here, because a disabled field never shows a row. The administration's
  // chip takes the place of the empty text.
  const picker = await open({ disabled: true, admin: true, emptytext: 'common.select-boss' })
  expect(picker.chips()).toEqual(['show-employee-picker.administration'])
  expect(document.querySelector('button, dialog')).toBeNull()
})
