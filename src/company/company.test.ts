import { expect, test, vi } from 'vitest'
import type { CompanyRole, WhoAmI } from '@/core/types'

vi.mock('@/core/settings', () => ({ settings: { alwaysShowDocumentsCompanyId: 'pinned' } }))
const { allowedCompanies, limitCompanyName } = await import('./companyChoice')
const { companySections } = await import('./companySections')
const { personRows } = await import('./personRows')

const identity = (...roles: CompanyRole[]): WhoAmI => ({
  companiesAuthz: roles.map((role, index) => ({ _id: `c${index}`, name: `Company ${index}`, role })),
})

test.each([
  ['Panadería Aldebarán', identity('employee'), 'Panadería Aldebarán'],
  ['Panadería Aldebarán', identity('employee', 'admin'), 'Panadería Alde...'],
  ['Acme', identity('employee', 'company'), 'Acme...'],
  ['Acme', undefined, ''],
])('%s is titled, for %j, "%s"', (name, whoAmI, title) => {
  expect(limitCompanyName(name, whoAmI)).toBe(title)
})

test('nobody goes over to a company that he only looks after', () => {
  expect(allowedCompanies(identity('employee', 'admin', 'company')).map(({ _id }) => _id)).toEqual([
    'c0',
    'c2',
  ])
})

test.each([
  ['c1', {}, ['documents', 'people', 'calendar']],
  ['c1', { clocking_only: true }, ['people']],
  ['pinned', { clocking_only: true }, ['documents', 'people']],
  ['c1', { hide_company_docs: 1, people_tab_hidden: 1, hide_shared_calendar: 1 }, []],
])('%s with %j shares %j', (_id, parametrization, screens) => {
  expect(companySections({ _id, parametrization }).map(({ screen }) => screen)).toEqual(screens)
})

test('private numbers show only where the company lets them', () => {
  const person = { phone: '600', corporate_phone: '900', emergency_contact_phone: '910' }
  const idsFor = (parametrization: Record<string, boolean>) => {
    const rows = personRows(person, { parametrization }, (key) => key)
    return rows.map(({ id, title, strongDesc, data }) => [id ?? title, data ?? strongDesc])
  }
  expect(idsFor({})).toEqual([
    ['telephone', '600'],
    ['corporatePhone', '900'],
    ['people-detail.emergency-contact', undefined],
    ['emergency_contact', ' - 910'],
  ])
  expect(idsFor({ hide_team_mate_personal_data: true })).toEqual([['corporatePhone', '900']])
})
