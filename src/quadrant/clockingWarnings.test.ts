import { expect, test } from 'vitest'
import { account, at, clocking, schedule, time } from './examples/office'
import { in_every_zone } from './examples/zones'
import type { DayDescriptor, Presence } from './types'

const day = { from: '2024-03-04', to: '2024-03-04' }

/** The warnings of a Monday with their minutes. */
function warnings(hours: DayDescriptor, clocked: string[][], total_flex = false): string[] {
  const presences: Presence[] = clocked.map(([start, stop]) => clocking(`2024-03-04 ${start}`, stop))
  const schedules = [{ ...schedule(hours), total_flex }]
  const { worker } = account({ company: { schedules }, employee: { presences }, ...day })
  return worker.warnings.map(({ type, minutes }) => (minutes ? `${type} ${minutes}` : type))
}

in_every_zone(() => {
  test.each<[string, string, string[]]>([
    ['08:14', '16:00', []],
    ['08:16', '16:00', ['late_to_work 16']],
    ['07:44', '15:44', ['early_out_of_work 16', 'early_to_work 16']],
    ['08:00', '16:16', ['non_reported_overtime', 'late_out_of_work 16']],
  ])('from 8 to 16: clocked from %s to %s', (start, stop, expected) => {
    expect(warnings({ start: time('08:00'), end: time('16:00') }, [[start, stop]])).toEqual(expected)
  })

  test.each<[string, string[]]>([
    ['08:30', []],
    ['09:20', ['late_to_work 20']],
  ])('flexible until 9: clocked from %s', (start, expected) => {
    const hours = {
      start: time('08:00'),
      flex_start: time('09:00'),
      end: time('16:00'),
      flex_end: time('16:00'),
    }
    expect(warnings(hours, [[start, '16:00']])).toEqual(expected)
  })

  // An hour's break between 13 and 15: it starts at 14 at the latest.
  test.each<[string, string[][], string[]]>([
    ['in time', [['13:30', '14:30']], []],
    ['late', [['14:10', '15:10']], ['break_started_late', 'break_finished_late']],
    [
      'in two parts',
      [
        ['13:00', '13:30'],
        ['14:00', '14:30'],
      ],
      ['break_interrupted'],
    ],
    ['short', [['13:00', '13:30']], ['break_finished_early', 'too_little_break']],
    ['none', [], ['break_not_clocked']],
  ])('a break %s', (_, pauses, expected) => {
    const hours = {
      start: time('08:00'),
      end: time('17:00'),
      breaks: [{ start: time('13:00'), end: time('15:00'), duration: 60 }],
    }
    const edges = ['08:00', ...pauses.flat(), '17:00']
    const clocked = edges.flatMap((edge, i) => (i % 2 ? [] : [[edge, edges[i + 1]]]))
    const breaks = warnings(hours, clocked).filter((type) => type.includes('break'))
    expect(breaks).toEqual(expected)
  })
})

test('whoever may come when he likes is never early or late', () => {
  expect(warnings({ start: time('08:00'), end: time('16:00') }, [['10:00', '18:00']], true)).toEqual([])
})

test('a shift in the morning comes before the usual afternoon', () => {
  const { worker } = account({
    company: { schedules: [schedule({ start: time('14:00'), end: time('18:00') })] },
    employee: {
      shifts: [{ _id: 'morning', start: at('2024-03-04 08:00'), end: at('2024-03-04 12:00') }],
      presences: [clocking('2024-03-04 08:00', '12:00'), clocking('2024-03-04 14:00', '18:00')],
    },
    ...day,
  })
  expect(worker.warnings).toEqual([])
})

test('each of two shifts is compared on its own', () => {
  const shift = (id: string, start: string, end: string) => ({
    _id: id,
    start: clocking(`2024-03-04 ${start}`).startDate as Date,
    end: clocking(`2024-03-04 ${end}`).startDate as Date,
  })
  const { worker } = account({
    employee: {
      shifts: [shift('morning', '08:00', '12:00'), shift('afternoon', '14:00', '18:00')],
      presences: [clocking('2024-03-04 08:00', '11:00')],
    },
    ...day,
  })
  expect(worker.warnings.map(({ type, schedule_id }) => [type, schedule_id])).toEqual([
    ['early_out_of_work', undefined],
    ['early_out_of_schedule', 'morning'],
    ['clocked_less_than_scheduled', 'morning'],
    ['fail_to_clock_schedule', 'afternoon'],
  ])

  const spanning = account({
    employee: {
      shifts: [shift('morning', '08:00', '12:00'), shift('afternoon', '14:00', '18:00')],
      presences: [clocking('2024-03-04 08:00', '18:00')],
    },
    ...day,
  })
  expect(spanning.worker.warnings.map(({ type }) => type)).toContain('clocking_spans_multiple_schedules')
})
