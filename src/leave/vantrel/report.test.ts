import { expect, test } from 'vitest'
import type { RequestData } from '@/core/types'
import { changeEventType, changeSicknessType, changeStartDate, isReportIncomplete } from './report'

const day = (date: number) => new Date(2026, 2, date)
const confirmation = (): RequestData => ({
  sickness_type: 'common_sickness',
  event_type: 'pc',
  startDate: day(2),
  endDate: day(9),
  collegiate_number: '10000012',
})

test('the report that ends a leave is followed by none', () => {
  const data: RequestData = { ...confirmation(), relapse: true, event_type: 'pa' }
  changeEventType(data)
  expect(data).toMatchObject({ endDate: day(2) })
  expect(data).not.toHaveProperty('relapse')
  data.startDate = day(4)
  changeStartDate(data)
  expect(data.endDate).toEqual(day(4))

  data.sick_fit_work_cause_id = '1'
  data.event_type = 'pb'
  changeEventType(data)
  expect(data).toMatchObject({ endDate: day(4) })
  expect(data).not.toHaveProperty('sick_fit_work_cause_id')
})

test('an accident has its date for as long as the leave comes from one', () => {
  const data: RequestData = { sickness_type: 'professional_sickness', accident_date: day(1) }
  changeSicknessType(data)
  expect(data.accident_date).toEqual(day(1))
  data.sickness_type = 'common_sickness'
  changeSicknessType(data)
  expect(data).not.toHaveProperty('accident_date')
})

test.each<[string, Partial<RequestData>, boolean]>([
  ['all that is asked for', {}, false],
  ['no next report', { endDate: null }, true],
  ['no physician', { collegiate_number: undefined }, true],
  ['an accident without its day', { sickness_type: 'accident_at_work' }, true],
  ['the end without its cause', { event_type: 'pa' }, true],
  [
    'the end, which needs no next report',
    { event_type: 'pa', endDate: null, sick_fit_work_cause_id: '1' },
    false,
  ],
])('a report with %s', (_, changed, isIncomplete) => {
  expect(isReportIncomplete({ ...confirmation(), ...changed })).toBe(isIncomplete)
})
