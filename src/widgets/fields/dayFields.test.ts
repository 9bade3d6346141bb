// @vitest-environment happy-dom
import { defineComponent, h, nextTick, reactive, render, type Component } from 'vue'
import { afterEach, describe, expect, test } from 'vitest'
import ClockingTimes from '@/clocking/ClockingTimes.vue'
import { calendarDay } from '@/core/dates'
import BaseDate from './BaseDate.vue'
import BaseDatePicker from './BaseDatePicker.vue'
import BaseTime from './BaseTime.vue'

const stored = (day: string) => new Date(`${day}T00:00:00.000Z`)
const at = (day: number, hours: number, minutes = 0) => new Date(2024, 4, day, hours, minutes)

/** Shows the fields as a form does and tells in which order they report. */
function show(fields: () => [Component, Record<string, unknown>][]) {
  const page = document.createElement('div')
  render(h(defineComponent(() => () => fields().map(([field, props]) => h(field, props)))), page)
  const inputs = () => page.querySelectorAll('ion-input')
  return {
    async type(value: string, index = 0) {
      inputs()[index].dispatchEvent(new CustomEvent('ionInput', { detail: { value } }))
      await nextTick()
    },
    shown: (index = 0) => (inputs()[index] as unknown as { value: string }).value,
  }
}

const zone = process.env.TZ
afterEach(() => void (process.env.TZ = zone))

describe.each(['America/Bogota', 'Europe/Madrid', 'Pacific/Auckland'])('in %s', (TZ) => {
  test('a stored day is the same day wherever it was stored', () => {
    process.env.TZ = TZ
    expect(calendarDay(stored('2024-05-05'))).toEqual(new Date(2024, 4, 5))
    expect(calendarDay(new Date(2024, 4, 5))).toEqual(new Date(2024, 4, 5))
    expect(calendarDay(new Date(2024, 4, 5, 22, 30))).toEqual(new Date(2024, 4, 5))
    expect(calendarDay(new Date(NaN))).toBeUndefined()
  })

  test('a field shows the stored day and reports only another one', async () => {
    process.env.TZ = TZ
    const told: unknown[] = []
    const form = show(() => [
      [BaseDate, { modelValue: stored('2024-05-05'), 'onUpdate:modelValue': (day: Date) => told.push(day) }],
    ])
    expect(form.shown()).toBe('2024-05-05')
    for (const text of ['2024-05-05', '', '0002-05-06', '2024-05-06']) await form.type(text)
    expect(told).toEqual([stored('2024-05-06')])
  })
})

test('a point in time shows the day of the phone, also at midnight elsewhere', () => {
  process.env.TZ = 'America/Mexico_City'
  const modelValue = stored('2024-05-05')
  const form = show(() => [[ClockingTimes, { clocking: { data: { startDate: modelValue } } }]])
  expect([form.shown(0), form.shown(1)]).toEqual(['2024-05-04', '18:00'])
})

function showShift() {
  const data = reactive({ startDate: stored('2024-05-07'), startTime: at(7, 9), endTime: at(7, 17) })
  const bound = (name: keyof typeof data) => ({
    modelValue: data[name],
    'onUpdate:modelValue': (value: Date) => (data[name] = value),
  })
  const form = show(() => [
    [BaseDate, bound('startDate')],
    [BaseTime, { ...bound('startTime'), date: data.startDate }],
    [BaseTime, { ...bound('endTime'), date: data.startDate, minDate: data.startTime }],
  ])
  return { data, form }
}

test.each(['2024-05-03', '2024-05-09'])('both hours move onto the %s', async (day) => {
  const { data, form } = showShift()
  await form.type(day)
  await nextTick()
  const date = Number(day.slice(-2))
  expect(data).toEqual({ startDate: stored(day), startTime: at(date, 9), endTime: at(date, 17) })
})

test('an end before the start becomes the start; half a time is none', async () => {
  const { data, form } = showShift()
  await form.type('08:00', 2)
  expect(data.endTime).toEqual(at(7, 9))
  await form.type('', 2)
  expect(data.endTime).toEqual(at(7, 9))
})

test('an end day moves up when the first day passes it, and stays when that one moves back', async () => {
  const data = reactive({ start: stored('2024-05-03'), end: stored('2024-05-05') })
  const told: unknown[] = []
  show(() => [
    [
      BaseDatePicker,
      {
        modelValue: data.end,
        date: data.start,
        minDate: data.start,
        onUpdate: (day: Date) => told.push(day),
      },
    ],
  ])
  data.start = stored('2024-05-02')
  await nextTick()
  expect(told).toEqual([])
  data.start = stored('2024-05-07')
  await nextTick()
  expect(told).toEqual([stored('2024-05-07')])
})
