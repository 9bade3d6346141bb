/*
 * Checks how an employee's policies are resolved: as they stand now, then over time, and last how
 * a dated list is cut to a window. The cases share one company record and differ mainly in the
 * contract handed to the employee factory. Current policies and histories come from the same
 * calculation, and the lookup by date reads its result. Warnings are silenced and counted by a spy
 * that is renewed before each test.
 */
import { afterEach, beforeEach, describe, expect, test, vi, type MockInstance } from 'vitest'
import {
  calculate_policies,
  calculate_rules_cfg,
  get_objects_in_window_for_employee,
  get_policy_with_history,
} from './policies'
import type { ContractData, QuadrantCompany, QuadrantEmployee } from './types'

/**
 * A string with a time but no zone is read as local time; the bare date would be read as UTC and
 * could fall on another local day.
 */
const at = (day: string) => new Date(`${day}T00:00`)

/**
 * The ids name the level they come from, so the id found shows which default won. The south
 * workplace has no defaults and falls through to the company. The approval and itinerant defaults
 * stand only among the parameters.
 */
const company: QuadrantCompany = {
  _id: 'c',
  default_schedule_id: 'company',
  default_contract_id: 'company',
  calendars: [{ _id: 'cal', name: 'Oficina' }],
  schedules: ['own', 'north', 'company'].map((_id) => ({ _id })),
  vacation_contract_data: ['A', 'B', 'company'].map((_id) => ({ _id })),
  workplaces: [
    { _id: 'north', default_schedule_id: 'north', default_contract_id: 'B', tz: 'x' },
    { _id: 'south' },
  ],
  parametrization: {
    default_approval_policy_id: 'p',
    default_itinerant_policy_id: 'p',
    approval_policy: [{ _id: 'p' }],
    itinerant_policy: [{ _id: 'p', enabled: true }],
    rules_cfg: [{ _id: 'r' }],
    company_default_rules_id: 'r',
  },
}

/**
 * The calendar comes first so that a contract can replace it; without one, each calculation would
 * log an error.
 */
const employee = (contract: ContractData, more: Partial<QuadrantEmployee> = {}): QuadrantEmployee => ({
  _id: 'e',
  companies_id: 'c',
  contract_data: { calendar_id: 'cal', ...contract },
  ...more,
})

let warn: MockInstance
// With void the hook returns nothing; vitest would take a function returned from beforeEach, such
// as the spy, for a cleanup step.
beforeEach(() => void (warn = vi.spyOn(console, 'warn').mockReturnValue()))
afterEach(() => void vi.restoreAllMocks())

describe('policies now', () => {
  test.each([
    [{ schedule_id: 'own', workerplace: 'north' }, 'own', 'employee'],
    [{ workerplace: 'north' }, 'north', 'workplace'],
    [{ workerplace: 'south' }, 'company', 'company'],
    [{ schedule_id: 'deleted' }, undefined, 'employee'],
  ] as const)('%j has the schedule %s of the %s', (contract, schedule, schedule_origin) => {
    // The id is chosen before its record is looked up, so the deleted schedule stays the
    // employee's choice and does not give way to the company's.
    const policies = calculate_policies(employee(contract), company)
    expect([policies.schedule?._id, policies.schedule_origin]).toEqual([schedule, schedule_origin])
  })

  test('only some kinds fall back to the company’s parameters', () => {
    const policies = calculate_policies(employee({}), company)
    // Both defaults are set among the parameters, but only the itinerant kind is marked to look
    // there.
    expect(policies.itinerant_policy).toEqual({ _id: 'p', enabled: true })
    expect(policies.approval).toBeUndefined()
  })

  test('without a vacation policy there are 22 working days', () => {
    // No level names an id here, and the origin still ends at the company.
    const policies = calculate_policies(employee({}), { ...company, default_contract_id: undefined })
    expect(policies).toMatchObject({ contract_data: { days_count: 22 }, contract_data_origin: 'company' })
  })

  test('another vacation policy can be asked for', () => {
    const asked = employee({ vacation_policies_id: 'A', workerplace: 'north' })
    // The id asked for displaces the employee's own A, and its origin is the workplace because B
    // is the default of north.
    const policies = calculate_policies(asked, company, undefined, { vacation_data: 'B' })
    expect(policies).toMatchObject({ contract_data: { _id: 'B' }, contract_data_origin: 'workplace' })
  })

  test('a missing calendar is reported', () => {
    const log = vi.spyOn(console, 'error').mockReturnValue()
    // The company lists a calendar but makes none its default, so no level supplies an id.
    calculate_policies({ contract_data: {}, email: 'a@b.c' }, company)
    expect(log).toHaveBeenCalledWith('Error no calendar for ', 'a@b.c')
  })

  test('two employees with the same rules keep their own origin', () => {
    // Both find the same entry r. Were the origin written onto it, the second call would change
    // the first result too.
    const [own, general] = [{ rules_id: 'r' }, {}].map((c) => calculate_rules_cfg(employee(c), company))
    expect([own.rules_id_origin, general.rules_id_origin]).toEqual(['employee', 'company'])
  })
})

describe('policies over time', () => {
  const history = {
    contract_data: [
      { end: at('2024-03-31'), _id: 'A' },
      { start: at('2024-04-01'), _id: 'B' },
    ],
  }
  const workplace_history = [
    { end: at('2024-05-31'), _id: 'north' },
    { start: at('2024-06-01'), _id: 'south' },
  ]

  test('follow the employee’s assignments, or else his workplaces', () => {
    const policies = calculate_policies(employee({ history }, { workplace_history }), company)
    const of = (kind: 'contract_data' | 'schedule') =>
      policies.history[kind]?.map(({ policy_id, origin }) => `${policy_id} ${origin}`)
    // The move on 1 June cuts B in two although the policy stays the same, hence three pieces from
    // two assignments.
    expect(of('contract_data')).toEqual(['A employee', 'B employee', 'B employee'])
    expect(of('schedule')).toEqual(['north workplace', 'company company'])
  })

  test('leave out what ended before the employee came', () => {
    // A ended on 31 March, before the hiring on 1 May. B began before it too, but runs on and is
    // kept.
    const hired = employee({ history, startDate: at('2024-05-01') })
    const periods = calculate_policies(hired, company).history.contract_data
    expect(periods?.map(({ policy_id }) => policy_id)).toEqual(['B'])
  })

  test.each([
    ['2024-03-15', 'A'],
    ['2024-04-01', 'B'],
  ])('on %s the policy is %s', (day, _id) => {
    const policies = calculate_policies(employee({ history }), company)
    expect(get_policy_with_history('contract_data', policies, at(day))).toMatchObject({
      _id,
      contract_data_origin: 'employee',
    })
  })

  test('a policy that is gone gives way to the default, and is reported once', () => {
    // The warning is remembered by this object, so both days must ask with the same one; policies
    // calculated anew would warn again.
    const policies = calculate_policies(employee({ vacation_policies_id: 'gone' }), company)
    for (const day of ['2024-03-15', '2024-03-16']) {
      expect(get_policy_with_history('contract_data', policies, at(day))).toMatchObject({ days_count: 22 })
    }
    expect(warn).toHaveBeenCalledOnce()
  })
})

test.each([
  ['2024-03-01', '2024-03-31', [40]],
  ['2024-04-01', '2024-04-30', [20]],
  ['2024-03-01', '2024-04-30', [40, 20]],
])('from %s to %s the contract hours are %j', (from, to, weeks) => {
  // The list is out of order on purpose: sorting puts the 40 hours, which end on 31 March, before
  // the 20 without an end, which then hold from 1 April. The empty entry lacks the field and is
  // dropped.
  const holder = {
    contract_hours: [
      { contract_hours: { week: { regular: 20 } } },
      { contract_hours: { week: { regular: 40 } }, until: at('2024-03-31') },
      {},
    ],
  }
  const dates = { $gte: at(from), $lte: at(to) }
  const entries = get_objects_in_window_for_employee(holder, { dates }, 'contract_hours')
  expect(entries.map((entry) => entry.contract_hours?.week?.regular)).toEqual(weeks)
})
