// @vitest-environment happy-dom
import type { AxiosResponse, InternalAxiosRequestConfig } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import { snapshotOf } from '@/core/dates'
import { deltaOf } from '@/core/delta'
import { http } from '@/core/http'
import { persistentStorage } from '@/core/persistentStorage'
import { resetRootScope, rootScope } from '@/core/rootScope'
import type { WhoAmI } from '@/core/types'
import { LoadDataService } from './LoadDataService'
import { tableNames } from './masterTables'

vi.spyOn(console, 'log').mockImplementation(() => {})

const company = (_id: string) => ({ _id, related_companies_id: ['other'], parametrization: {} })
/**
 * Built from tableNames, so a table added there gets an empty sample here by itself.
 */
const tables = Object.fromEntries(tableNames.map((name) => [name, []]))

let companies: ReturnType<typeof company>[]
let whoAmI: WhoAmI
/** What the backend answers in place of the sample, by resource. */
let odd: Record<string, unknown>
/** Held back until a test lets it go. */
let identityArrives: Promise<void>

/**
 * Serves as the axios adapter, so requests pass through the real http object without reaching a
 * network. The resource is what follows "/api/" in the url; one that is not listed here gets an
 * empty list.
 */
async function answer(config: InternalAxiosRequestConfig): Promise<AxiosResponse> {
  const resource = config.url!.split('/api/')[1]
  let data: unknown = []
  if (resource === 'companies') data = companies
  if (resource.startsWith('master_data')) data = tables
  if (resource === 'employees') {
    data = [
      { _id: 'here', email: 'ana@x', companies_id: 'first' },
      { _id: 'there', email: 'ana@x', companies_id: 'other' },
    ]
  }
  if (resource.startsWith('whoami')) {
    // Taken before the wait, so an answer that is held back keeps the identity from the time of
    // the request, even if a test changes whoAmI meanwhile.
    const identity = whoAmI
    await identityArrives
    data = identity
  }
  // Comes last so that it wins over the samples. It asks whether the key exists, not for its
  // value, so null and "" can be answered too.
  if (resource.split('/')[0] in odd) data = odd[resource.split('/')[0]]
  // The copy keeps changes that a load makes to its records out of the samples for later answers.
  return { data: structuredClone(data), status: 200, statusText: '', headers: {}, config }
}

beforeEach(() => {
  localStorage.clear()
  odd = {}
  resetRootScope()
  http.defaults.adapter = answer
  companies = [company('first'), company('other')]
  whoAmI = { company: { _id: 'first' } }
  identityArrives = Promise.resolve()
  persistentStorage.set('userEmail', 'ana@x')
  persistentStorage.set('companyID', 'first')
})

test('fills the session of the stored company', async () => {
  await LoadDataService.load()
  expect(rootScope.company?._id).toBe('first')
  // Both sample employees have this email, so the company has to decide between them.
  expect(rootScope.employee?._id).toBe('here')
  expect(rootScope.other_employees).toHaveLength(1)
})

test('follows the identity to another company, once', async () => {
  whoAmI = { company: { _id: 'other' } }
  await LoadDataService.load()
  expect(persistentStorage.get('companyID')).toBe('other')
  expect(rootScope.employee?._id).toBe('there')
})

test('two loads at once both end when the identity names another company', async () => {
  whoAmI = { company: { _id: 'other' } }
  // Both begin while "first" is still stored, and Promise.all rejects if either of them does.
  await Promise.all([LoadDataService.load(), LoadDataService.load()])
  expect(rootScope.employee?._id).toBe('there')
})

test('the answer to one user does not become the session of the next', async () => {
  const load = LoadDataService.load()
  // The load has already begun for ana@x, so its answers arrive while another user is stored.
  persistentStorage.set('userEmail', 'leo@x')
  await expect(load).rejects.toThrow('signed-out')
  expect(rootScope.employee).toBeUndefined()
})

test('fails before filling anything when the company is not there any more', async () => {
  // The stored id and the identity still name "first"; only the list of companies lacks it.
  companies = [company('other')]
  await expect(LoadDataService.load()).rejects.toThrow('deleted-company')
  expect(rootScope.company).toBeUndefined()
})

test('a load that a change of company has overtaken does not undo the change', async () => {
  let arrive = () => {}
  identityArrives = new Promise((resolve) => (arrive = resolve))
  const overtaken = LoadDataService.load()
  // Lets the first load get as far as its whoami request, where it waits for the pending promise.
  // Replacing identityArrives afterwards does not release it.
  await new Promise((resolve) => setTimeout(resolve, 5))

  persistentStorage.set('companyID', 'other')
  whoAmI = { company: { _id: 'other' } }
  identityArrives = Promise.resolve()
  await LoadDataService.load()
  // Only now does the old identity, "first", arrive, when the session of "other" already stands.
  arrive()
  await overtaken
  expect(persistentStorage.get('companyID')).toBe('other')
  expect(rootScope.company?._id).toBe('other')
})

test('damaged records cost nobody else the session', async () => {
  odd.companies = [
    null,
    {
      ...company('first'),
      teams: [null, { _id: 't', last_involved_employees_id: 42 }],
      workplaces: [null],
      calendars: null,
      documents: [null],
    },
  ]
  odd.employees = [
    {
      _id: 'here',
      email: 'ana@x',
      companies_id: 'first',
      documents: [null, {}, { type: 'id', name: 'dni.pdf' }],
    },
    { _id: 'broken', companies_id: 'first', documents: null, absences: [null] },
    {
      _id: 'away',
      companies_id: 'first',
      presences: null,
      absences: [{ related_employees_id: null }, { involved_employees_id: 42 }],
    },
    null,
  ]
  odd.whoami = { company: { _id: 'first' }, companiesAuthz: [null, { _id: 'first', role: 'employee' }] }
  odd.master_data = { ...tables, absence_types_codes: [null, { code: 'a', name: 'A' }], languages: null }
  await LoadDataService.load()
  // The null entry is gone, but employees with damaged fields stay, in the order of the answer.
  expect(rootScope.people?.map(({ _id }) => _id)).toEqual(['here', 'broken', 'away'])
  expect(rootScope.role).toBe('employee')
  expect(rootScope.employee?.documents).toHaveLength(1)
  // The null team is dropped, and the 42 has become an empty list.
  expect(rootScope.company?.teams).toEqual([{ _id: 't', last_involved_employees_id: [] }])
  expect(rootScope.absenceTypes).toHaveLength(1)
  // Nothing of it travels back with the next save.
  expect(deltaOf(rootScope.employee!._original!, snapshotOf(rootScope.employee!))).toEqual({})
})

test.each(['whoami', 'employees', 'master_data'])(
  'an answer of %s that is none fails the load',
  async (resource) => {
    // The identity now names an employee whom an empty answer of employees lacks.
    whoAmI.all_employees_id = ['here']
    for (const answer of ['<html>', {}, [], '', null]) {
      odd = { [resource]: answer }
      // The second argument of expect names the answer in the failure message, as one test goes
      // through five of them.
      await expect(LoadDataService.load(), JSON.stringify(answer)).rejects.toBeDefined()
      // Nothing resets rootScope between the rounds, so each failed load has to leave it unfilled.
      expect(rootScope.whoAmI).toBeUndefined()
    }
  },
)
