import { beforeEach, expect, test } from 'vitest'
import { actsFor, leadsIn, resolveAutoApprove } from '@/core/AccessHelpers'
import { appStore } from '@/core/appStore'
import { rootScope } from '@/core/rootScope'
import type { Company, Employee, Request, WhoAmI } from '@/core/types'
import { getAbsenceLabel } from '@/leave/classicAbsence/absenceTypes'
import { standingOf } from './classic/standing'
import { openProjects } from './newer/fields/openProjects'
import { nameOfGroup } from './inbox/bulkRules'
import { namesOfKind } from './kindNames'
import { nameOfItsKind } from './newer/inbox/requestRow'
import { requestTitle } from './newer/requestTitle'
import { lacksProject } from './rules/neededProject'

/** The user leads in the other company; in the one that he is in, somebody else has the same people. */
const company = (_id: string, leader: string, settings: object = {}): Company => ({
  _id,
  projects: [{ accountProject: `of ${_id}`, description: '' }],
  teams: [{ _id: `team ${_id}`, last_related_employees_id: [leader], last_involved_employees_id: ['ana'] }],
  parametrization: { show_approval_policy: true, ...settings },
})
const here = company('here', 'boss')
const there = company('there', 'me there', { mileage_project_required: true })

beforeEach(() => {
  const whoAmI: WhoAmI = {
    all_employees_id: ['me here', 'me there'],
    companiesAuthz: [
      { _id: 'here', role: 'company' },
      { _id: 'there', role: 'employee' },
    ],
  }
  Object.assign(rootScope, {
    company: here,
    all_companies: [here, there],
    has_related_companies: true,
    employee: { _id: 'me here' } as Employee,
    whoAmI,
  })
  appStore.actions.setWhoAmI(whoAmI)
})

const kilometres = (companies_id: string): Request => ({
  _id: 'r',
  type: 'expense',
  subtype: 'mileage',
  status: 'pending',
  employees_id: 'ana',
  companies_id,
  current_policy: {},
  data: {},
})

test.each([
  ['here', false, false, true, false],
  ['there', true, true, false, true],
])('a request filed %s is judged by the rules there', (id, mayApprove, needsProject, acts, leads) => {
  const request = kilometres(id)
  const standing = standingOf(() => request)
  expect(standing.mayApprove.value).toBe(mayApprove)
  expect(lacksProject(request)).toBe(needsProject)
  expect(openProjects(request).map(({ accountProject }) => accountProject)).toEqual([`of ${id}`])
  expect([actsFor(standing.company.value), leadsIn(standing.company.value)]).toEqual([acts, leads])
})

test('overtime is called what the company calls it in which it was filed', () => {
  const calling = (one: Company, custom_overtime_text: string): Company => ({
    ...one,
    parametrization: { ...one.parametrization, custom_overtime: true, custom_overtime_text },
  })
  rootScope.company = calling(here, 'Guardias')
  rootScope.all_companies = [rootScope.company, calling(there, 'Refuerzos')]
  const requests = ['here', 'there', 'outside'].map((companies_id) => ({ type: 'overtime', companies_id }))
  const names = ['Guardias', 'Refuerzos', 'common.overtime']
  expect(requests.map(requestTitle)).toEqual(names)
  expect(nameOfGroup([...requests, ...requests], nameOfItsKind)).toBe(names.join(', '))
  expect([namesOfKind('overtime'), namesOfKind('overtime', 'there')]).toEqual(['Guardias', 'Refuerzos'])
})

test('no project is asked for where there is none to choose from', () => {
  expect(lacksProject(kilometres('there'), [])).toBe(false)
  rootScope.all_companies = [here, { ...there, projects: [] }]
  expect(lacksProject(kilometres('there'))).toBe(false)
})

test('one’s own request approves itself by one’s record in its company, and has a name there', async () => {
  const autoapprove = [{ name: 'absence', enabled: true }]
  rootScope.all_people = [{ _id: 'me here' }, { _id: 'me there', autoapprove }]
  const absence = (place: string) => ({ type: 'absence', employees_id: `me ${place}`, companies_id: place })
  expect(await Promise.all([absence('here'), absence('there')].map(resolveAutoApprove))).toEqual([
    false,
    true,
  ])

  // Hidden in the active company, so that nobody files it there.
  rootScope.absenceTypes = []
  appStore.actions.setMasterTables({ absence_types_codes: [{ code: 'exam', name: 'Examen' }] } as never)
  expect(getAbsenceLabel('exam')).toBe('Examen')
})
