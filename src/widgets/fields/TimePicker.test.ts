// @vitest-environment happy-dom
import { defineComponent, h, nextTick, reactive, render } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import type { TimeDays } from './dayOfTime'
import TimePicker from './TimePicker.vue'

/**
 * Months count from 1 here, unlike in Date itself.
 */
const at = (month: number, day: number, hours = 0, minutes = 0, seconds = 0) =>
  new Date(2024, month - 1, day, hours, minutes, seconds)

type Days = TimeDays & { keepsTime?: boolean }

function show(time: Date | null | undefined, days: Days = {}) {
  const state = reactive({ time, ...days })
  const page = document.createElement('div')
  // Plays the page that binds the picker: what the picker reports is written to the state, and a
  // change of the state renders it again. So state.time is what a page would end up with.
  const Host = defineComponent(() => () => {
    const { time: timeModel, ...others } = state
    return h(TimePicker, { ...others, timeModel, 'onUpdate:timeModel': (set) => (state.time = set) })
  })
  render(h(Host), page)
  return {
    state,
    async type(value: string) {
      page.querySelector('ion-input')?.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }))
      // Lets the new time reach the picker before the next text is typed.
      await nextTick()
    },
  }
}

afterEach(() => vi.useRealTimers())

// Day and month have to move together: 31 January 2024 with only its month changed would overflow
// to 2 March. Seconds survive only in the row with keepsTime; the last row loses its 40.
test.each<[string, Date | null, Days, Date | null]>([
  ['no time: today at midnight', null, {}, at(5, 20)],
  ['no time: midnight of the start day', null, { startDate: at(3, 3, 9) }, at(3, 3)],
  ['no time where none is needed', null, { startDate: at(3, 3), allowNull: true }, null],
  ['a time of the 31st on a shorter month', at(1, 31, 9, 15), { auxiliarDate: at(2, 28) }, at(2, 28, 9, 15)],
  [
    'a stored end on the next day',
    at(3, 4, 6, 0, 5),
    { startDate: at(3, 3), keepsTime: true },
    at(3, 4, 6, 0, 5),
  ],
  ['a time bound as its own start', at(3, 3, 9, 15, 40), { startDate: at(3, 3, 9, 15, 40) }, at(3, 3, 9, 15)],
])('%s', (_, time, days, expected) => {
  // Noon, so that "today at midnight" can't be mistaken for the present moment.
  vi.useFakeTimers({ now: at(5, 20, 12) })
  // Read without waiting, so the picker has to correct its time while it is first rendered.
  expect(show(time, days).state.time).toEqual(expected)
})

test('the time follows its start date', async () => {
  const { state } = show(at(3, 3, 9, 15), { startDate: at(3, 3) })
  state.startDate = at(3, 5)
  await nextTick()
  expect(state.time).toEqual(at(3, 5, 9, 15))
})

test('a time typed into an empty field falls on the day that the page names', async () => {
  const ofClocking = show(null, { allowNull: true, auxiliarDate: at(3, 3) })
  await ofClocking.type('18:30')
  expect(ofClocking.state.time).toEqual(at(3, 3, 18, 30))

  const ofRequest = show(at(3, 3, 9), { startDate: at(3, 3) })
  // Clearing the field leaves null, which holds no day any more. The 10:00 typed next must
  // therefore take its day from startDate, 3 March.
  await ofRequest.type('')
  expect(ofRequest.state.time).toBeNull()
  await ofRequest.type('10:00')
  expect(ofRequest.state.time).toEqual(at(3, 3, 10))
})
