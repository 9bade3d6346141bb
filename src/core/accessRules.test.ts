import { describe, expect, test } from 'vitest'
import { defaultModules, has_autoapprove, isModuleAllowed, newerDefaultModules } from './accessRules'
import type { Company, Employee, ModuleSwitches, Request } from './types'

const company = (modules?: ModuleSwitches, atWorkplace?: ModuleSwitches): Company => ({
  _id: 'c1',
  modules,
  workplaces: [{ _id: 'w1', modules: atWorkplace }],
  parametrization: {},
})
const employee = (modules?: ModuleSwitches): Employee => ({
  _id: 'e1',
  modules,
  contract_data: { workerplace: 'w1' },
})
const expenses = ['expense', 'allowance', 'mileage']

test.each([
  // module, company's switches, workplace's, employee's, answer
  ['clocking', { clocking: false }, undefined, { clocking: true }, false],
  ['clocking', { clocking: true }, { clocking: false }, undefined, false],
  ['clocking', { clocking: true }, { clocking: false }, { clocking: true }, true],
  ['clocking', { clocking: true }, undefined, { clocking: null }, true],
  ['payroll', {}, undefined, { payroll: false }, true],
  ['vacation', {}, undefined, { vacation: true }, false],
  ['vacation', undefined, undefined, { vacation: true }, true],
  ['vacation', undefined, undefined, undefined, false],
  ['payroll', undefined, undefined, undefined, true],
  [expenses, { mileage: true }, undefined, { mileage: false }, true],
  [expenses, { clocking: true }, undefined, { mileage: true }, false],
])('module %s with company %j, workplace %j, employee %j', (name, ofCompany, ofWorkplace, own, answer) => {
  expect(isModuleAllowed(name, employee(own), company(ofCompany, ofWorkplace), defaultModules)).toBe(answer)
})

test('only the newer views have account changes on by default', () => {
  const ask = (onByDefault: string[]) =>
    isModuleAllowed('account_change', employee(), company({}), onByDefault)
  expect([ask(defaultModules), ask(newerDefaultModules)]).toEqual([false, true])
})

describe('a request approves itself', () => {
  const settings: Company = {
    ...company(),
    parametrization: {
      absences_customization: { wedding: { autoapprove: true }, mileage: { autoapprove: true } },
      requests_customization: { overtime: { autoapprove: true } },
    },
  }
  const trusted: Employee = { ...employee(), autoapprove: [{ name: 'absence', enabled: true }] }
  const wedding: Request = { type: 'absence', data: { absence_type: 'wedding' } }
  const moving: Request = { type: 'absence', data: { absence_type: 'moving_from_home' } }

  test.each([
    ['by its absence type, whoever files it', wedding, false, false, true],
    ['by the employee, when it is the user’s own', moving, true, false, true],
    ['not by the employee, when it is somebody else’s', moving, false, false, false],
    ['by the kind of expense', { type: 'expense', subtype: 'mileage' }, false, false, true],
    ['not as a ticket', { type: 'expense', subtype: 'ticket' }, false, false, false],
    ['by its kind in the newer views', { type: 'overtime' }, false, true, true],
    ['not by its kind in the classic screens', { type: 'overtime' }, false, false, false],
  ])('%s', (_, request, isMine, readRequestSettings, answer) => {
    const context = { employee: trusted, company: settings, isMine, readRequestSettings }
    expect(has_autoapprove(request, context)).toBe(answer)
  })

  test('never without any records', () => {
    expect(has_autoapprove(moving, { employee: undefined, company: undefined, isMine: true })).toBe(false)
  })
})
