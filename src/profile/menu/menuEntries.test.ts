import { expect, test } from 'vitest'
import type { Company, Employee } from '@/core/types'
import { screens } from '@/shell/routeTable'
import { menuEntries, offeredOperations, screenStates, type MenuOperation } from './menuEntries'

const modules = { vacation: true, personal_matter: true, flex_payment: true, mileage: true, clocking: true }
const company = (parametrization: Company['parametrization'] = {}): Company => ({
  _id: 'c1',
  modules,
  schedules: [{ _id: 's1' }],
  parametrization,
})
const employee: Employee = { _id: 'e1', pin: '4821' }

const menuOf = (
  parametrization: Company['parametrization'],
  { own = employee, isAndroid = false, isNewer = false, ...firm }: Record<string, unknown> = {},
) =>
  offeredOperations({
    employee: own as Employee,
    company: { ...company(parametrization), ...firm },
    isAndroid: Boolean(isAndroid),
    isNewer: Boolean(isNewer),
  })

test('a company that only clocks keeps what belongs to clocking', () => {
  const settings = { clocking_only: true, qr_enabled: true, show_training_docs: true }
  expect(menuOf(settings, { isAndroid: true })).toEqual([
    'showShifts',
    'showProfileClockings',
    'showPin',
    'showQr',
    'showPreferences',
  ])
})

const notClocking = { ...employee, modules: { clocking: false } }
test.each<[MenuOperation, string, boolean, Parameters<typeof menuOf>]>([
  ['showQr', 'where another screen has the code', false, [{ qr_enabled: true, show_qr: true }]],
  ['showShifts', 'without any planned time', false, [{}, { schedules: [] }]],
  ['showShifts', 'with shifts of his own', true, [{}, { schedules: [], own: { ...employee, shifts: [{}] } }]],
  ['showPin', 'without a PIN', false, [{}, { own: { _id: 'e1' } }]],
  ['showMyContractsDocuments', 'only where they are set apart', false, [{}]],
  ['showMyContractsDocuments', 'where they are set apart', true, [{ show_docs_for_type: true }]],
  ['showPreferences', 'with tabs', false, [{}]],
  // The classic screen asks about the company, the newer view about the employee.
  ['showProfileClockings', 'for who does not clock, on the classic screen', true, [{}, { own: notClocking }]],
  [
    'showProfileClockings',
    'for who does not clock, in the newer view',
    false,
    [{}, { own: notClocking, isNewer: true }],
  ],
])('%s %s: %s', (operation, _, isOffered, menu) => {
  expect(menuOf(...menu).includes(operation)).toBe(isOffered)
})

test('every entry leads to a screen in each layout that has it', () => {
  const known = screens.flatMap(({ android, tabs }) => [android, tabs])
  const settings = [{}, { custom_profile_shifts: true, show_measured_worked_hours: true }]
  const operations = Object.keys(menuEntries) as MenuOperation[]
  const states = settings.flatMap((one) => operations.flatMap((name) => screenStates(name, one)))
  expect(states.filter((state) => !known.includes(state))).toEqual([
    'tabsController.preferences',
    'tabsController.preferences',
  ])
})
