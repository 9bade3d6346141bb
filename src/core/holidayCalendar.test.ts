import { expect, test } from 'vitest'
import { get_calendar, getFreeDaysinDateFormat } from './holidayCalendar'
import type { Company, ContractData } from './types'

const company: Company = {
  _id: 'c1',
  parametrization: {},
  default_calendar_id: 'national',
  default_contract_id: 'office',
  workplaces: [{ _id: 'shop', default_calendar_id: 'local' }],
  calendars: [{ _id: 'national' }, { _id: 'local' }, { _id: 'own' }],
  vacation_contract_data: [{ _id: 'office', freeDays: ['Sunday'] }],
}

test.each<[ContractData | undefined, string]>([
  [{ workerplace: 'shop', calendar_id: 'own' }, 'own'],
  [{ workerplace: 'shop' }, 'local'],
  [{ workerplace: 'closed' }, 'national'],
  [undefined, 'national'],
])('contract %j has the %s calendar', (contract_data, name) => {
  const { calendar, contract_data: policy } = get_calendar({ _id: 'e1', contract_data }, company)
  expect(calendar?._id).toBe(name)
  expect(policy.freeDays).toEqual(['Sunday'])
})

test('without a company the weekends are free', () => {
  const { calendar, contract_data } = get_calendar({ _id: 'e1' }, undefined)
  expect(calendar).toBeUndefined()
  expect(getFreeDaysinDateFormat(contract_data.freeDays ?? [])).toEqual([6, 0])
  expect(getFreeDaysinDateFormat(['sunday'])).toEqual([undefined])
})
