// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { computed, isReactive } from 'vue'
import { build_quadrant } from '@/quadrant'
import { hasAutoApprove } from './AccessHelpers'
import { cached_quadrant_service2 } from './dayFigures'
import { rootScope } from './rootScope'
import { refresh_calendar, updateCompany, updateEmployee } from './session'
import type { Company, Employee } from './types'

vi.mock('@/quadrant', () => ({
  build_quadrant: vi.fn(() => ({ days: { '20240305': { worked_hours: 7.5 } } })),
}))

const company: Company = { _id: 'c1', parametrization: {} }
const ana: Employee = { _id: 'e1', companies_id: 'c1', contract_data: { startDate: new Date(2024, 0, 2, 9) } }

beforeEach(() => {
  updateCompany(company)
  updateEmployee({ ...ana, _original: ana })
})

test('the engine gets the wall clock, the session keeps the instant', () => {
  const startDate = new Date(Date.UTC(2024, 0, 2, 9))
  expect(rootScope.fixedMobileDatesEmp).toEqual({ ...ana, contract_data: { startDate } })
  expect(rootScope.employee?.contract_data?.startDate).toEqual(new Date(2024, 0, 2, 9))
  expect(isReactive(rootScope.employee) && isReactive(rootScope.company)).toBe(true)
})

test('a week is computed once, and again after the employee has changed', async () => {
  const tuesday = computed(() => cached_quadrant_service2(new Date(2024, 2, 5, 12))?.worked_hours)
  expect(tuesday.value).toBeUndefined()
  await vi.waitFor(() => expect(tuesday.value).toBe(7.5))
  expect(cached_quadrant_service2(new Date(2024, 2, 6))).toEqual({ worked_hours: 0 })
  expect(build_quadrant).toHaveBeenCalledTimes(1)

  updateEmployee(ana)
  expect(tuesday.value).toBe(7.5)
  expect(build_quadrant).toHaveBeenCalledTimes(2)
})

test('people of related companies have the calendar of their own company', () => {
  const other: Company = {
    _id: 'c2',
    parametrization: {},
    default_calendar_id: 'x',
    calendars: [{ _id: 'x' }],
  }
  rootScope.has_related_companies = true
  rootScope.all_companies = [company, other]
  rootScope.people = [ana]
  rootScope.other_employees = [{ _id: 'e2', companies_id: 'c2' }]
  refresh_calendar()
  expect(rootScope.calendars).toMatchObject({ e1: { calendar: undefined }, e2: { calendar: { _id: 'x' } } })
})

test('a request approves itself by its owner’s settings only when it is the user’s', () => {
  const autoapprove = [{ name: 'vacation', enabled: true }]
  rootScope.all_people = [
    { ...ana, autoapprove },
    { _id: 'e2', autoapprove },
  ]
  expect(hasAutoApprove({ type: 'vacation', employees_id: 'e1' })).toBe(true)
  expect(hasAutoApprove({ type: 'vacation', employees_id: 'e2' })).toBe(false)
})
