// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { isBossOfAnyone, isRequestTypeAllowed, resolveAutoApprove } from './AccessHelpers'
import { appStore } from './appStore'
import { ComponentCrudService } from './ComponentCrudService'
import type { Company, CompanyRole } from './types'

const company: Company = {
  _id: 'c1',
  modules: { surveys: true, vacation: false },
  teams: [{ _id: 't1', last_related_employees_id: ['boss'], last_involved_employees_id: ['ana'] }],
  parametrization: { requests_customization: { overtime: { autoapprove: true } } },
}
const signIn = (employees_id: string, role: CompanyRole = 'employee') =>
  appStore.actions.setWhoAmI({ employees_id, companies_id: 'c1', companiesAuthz: [{ _id: 'c1', role }] })

beforeEach(() => {
  appStore.actions.setCompany(company)
  appStore.actions.setAllCompanies([company])
})

test.each([
  ['boss', 'employee', true, true],
  ['boss', 'company', false, true], // leads teams, but sees requests as the company
  ['ana', 'employee', false, false],
  ['ana', 'admin', false, true],
] as const)('%s with the role %s', (id, role, leads, handlesSurveys) => {
  signIn(id, role)
  expect(isBossOfAnyone()).toBe(leads)
  expect(isRequestTypeAllowed('evaluation')).toBe(handlesSurveys)
  expect(isRequestTypeAllowed('massive_vacation')).toBe(false)
})

test('requests of one owner share the call for the record, later ones make a new one', async () => {
  signIn('boss')
  const detail = vi.spyOn(ComponentCrudService.prototype, 'detail').mockResolvedValue({ _id: 'ana' })
  const request = { type: 'overtime', companies_id: 'c1', employees_id: 'ana' }
  expect(await Promise.all([resolveAutoApprove(request), resolveAutoApprove(request)])).toEqual([true, true])
  expect(detail).toHaveBeenCalledTimes(1)

  detail.mockRejectedValueOnce(new Error('offline'))
  expect(await resolveAutoApprove(request)).toBe(false)
  expect(detail).toHaveBeenCalledTimes(2)
})
