import { expect, test } from 'vitest'
import { account, at, by_day, schedule, time } from '../examples/office'
import { in_every_zone } from '../examples/zones'
import type { SequenceTemplate, ShiftSequence } from '../types'

const hours = (from: string, to: string) => ({ start: time(from), end: time(to), workable: true })

/** Monday 4 to Sunday 10 March 2024; Friday is a holiday. */
const scheduled = (sequences: ShiftSequence[], more: Parameters<typeof account>[0]['employee'] = {}) =>
  account({
    company: {
      default_schedule_id: 'none',
      schedules: [schedule({ start: time('09:00'), end: time('17:00') })],
      sequence_templates: [template()],
      calendars: [
        {
          _id: 'calendar',
          years: [{ year: 2024, bankingHolidays: [{ start: at('2024-03-08'), title: 'Fair' }] }],
        },
      ],
    },
    employee: { sequences, ...more },
    from: '2024-03-04',
    to: '2024-03-10',
  }).worker

const template = (): SequenceTemplate => ({
  _id: 'template',
  days: [hours('08:00', '10:00')],
  dont_work_festives: true,
})

in_every_zone(() => {
  test('a cycle of three days that began ten days before', () => {
    // 1, 2 and 3 hours; 10 days on, the cycle is at its second day.
    const days = [hours('08:00', '09:00'), hours('08:00', '10:00'), hours('08:00', '11:00')]
    const worker = scheduled([{ _id: 'cycle', start: at('2024-02-23'), days }])
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([2, 3, 1, 2, 3, 1, 2])
  })

  test.each<[string, Partial<ShiftSequence>, number[]]>([
    ['stays at home on the holiday', {}, [2, 2, 2, 2, 0, 2, 2]],
    ['works there when the sequence says so', { work_festives: true }, [2, 2, 2, 2, 2, 2, 2]],
  ])('a template of the company %s', (_, more, expected) => {
    const worker = scheduled([{ _id: 'own', schedule_id: 'template', start: at('2024-03-01'), ...more }])
    expect(by_day(worker.days, 'scheduled_hours')).toEqual(expected)
  })

  test('a schedule for three days, of which a shift takes one away', () => {
    const worker = scheduled(
      [
        {
          _id: 'some days',
          schedule_id: 'schedule',
          start: at('2024-03-04'),
          end: at('2024-03-06'),
          percentage_reduction: 50,
        },
      ],
      {
        shifts: [
          {
            _id: 'cancels',
            negates_sequence: 'some days',
            start: at('2024-03-05 09:00'),
            end: at('2024-03-05 17:00'),
          },
        ],
      },
    )
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([4, 0, 4, 0, 0, 0, 0])
    expect(worker.reductions).toEqual({ 50: 2 })
  })

  test('of two sequences at once the overwriting one holds, and two such hold both', () => {
    const [first, second] = ['first', 'second'].map((_id) => ({ _id, schedule_id: 'schedule' }))
    expect(scheduled([first, { ...second, overwrite: true }]).scheduled_hours).toBe(4 * 8)
    expect(
      scheduled([
        { ...first, overwrite: true },
        { ...second, overwrite: true },
      ]).scheduled_hours,
    ).toBe(8 * 8)
  })

  test('bad sequences do not keep the others from counting', () => {
    const worker = scheduled([
      { _id: 'empty', days: [] },
      { _id: 'lost', schedule_id: 'gone' },
      { _id: 'no date', start: 'soon' as never, days: [hours('08:00', '09:00')] },
      { _id: 'good', schedule_id: 'schedule' },
    ])
    expect(worker.scheduled_hours).toBe(4 * 8)
  })
})
