import { expect, test, vi } from 'vitest'
import { rootScope } from '@/core/rootScope'
import type { Company } from '@/core/types'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { isInvalidDates, stepsOfAbsence } from './classicAbsence/newAbsence'
import { NewAbsenceCtrl } from './NewAbsenceCtrl'
import { daysLeft, twoDecimals } from './vacation/balanceTexts'

test.each([
  [2.5, false, '3.00'],
  [-2.5, false, '-2.00'],
  [-0.5, false, '0.00'], // not less than nothing, so nobody is warned
  [-0.6, false, '-1.00'],
  [2.5, true, '2.50'],
  [0, true, '0'],
])('%s days left, half days allowed: %s, shows %s', (days, allowsHalfDays, text) => {
  expect(daysLeft(days, allowsHalfDays)).toBe(text)
})

test('today’s days are never told in whole ones', () => {
  expect([1.456, 0.125, -0.125].map(twoDecimals)).toEqual(['1.46', '0.13', '-0.13'])
})

const nobody = { hide_related: true, hide_involved: true }
test.each([
  ['an ordinary type', 'training', false, {}, undefined, [true, true, true]],
  ['a wedding has nothing to add', 'wedding', false, {}, undefined, [true, false, true]],
  ['one picker is a step', 'others', false, { hide_related: true }, undefined, [true, true, true]],
  ['dates are the last step', 'others', true, nobody, { hide_additional_info: true }, [false, false, false]],
  ['no documents at all', 'others', false, { hide_absence_upload: true }, undefined, [false, true, true]],
])('%s', (_name, type, skipsDocument, company, settings, [document, details, people]) => {
  expect(stepsOfAbsence(type, skipsDocument, company, settings)).toEqual({ document, details, people })
})

test.each([
  ['training', true],
  ['others', false],
])(
  '%s is counted by hours: %s, whatever was chosen before and without a step for its document',
  async (code, byHours) => {
    rootScope.company = {
      _id: 'c',
      parametrization: {
        hide_absence_training_upload: true,
        absences_customization: { training: { hide_days: true } },
      },
    } as Company
    const showHours = vi.fn()
    await NewAbsenceCtrl({ data: {}, showHours, edit: () => {} } as unknown as AnyRequest).chooseType(code)
    expect(showHours).toHaveBeenLastCalledWith(byHours)
  },
)

const startDate = new Date(2026, 2, 2)
const at = (hour: number) => new Date(2026, 2, 2, hour)
test.each([
  [{ startDate, endDate: startDate }, false, false],
  [{ startDate }, false, true],
  [{ startDate, startTime: at(9), endTime: at(9) }, true, true],
  [{ startDate, startTime: at(9), endTime: at(10) }, true, false],
  [{ startDate, startTime: at(9) }, true, false], // the end may stay open
  [{ startDate, endTime: at(9) }, true, true],
])('%o, by hours: %s, is invalid: %s', (data, byHours, isInvalid) => {
  expect(isInvalidDates(data, byHours)).toBe(isInvalid)
})
