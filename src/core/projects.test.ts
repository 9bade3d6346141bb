import { expect, test } from 'vitest'
import { get_employee_locations, get_employee_projects, get_employee_projects_for_location } from './projects'
import type { Project } from './types'

const project = (accountProject: string, ties: Partial<Project> = {}): Project => ({
  accountProject,
  description: accountProject,
  ...ties,
})

const company = {
  teams: [
    { _id: 'shop', last_related_employees_id: ['bea'], last_involved_employees_id: ['ana'] },
    {
      _id: 'stock',
      last_related_employees_id: ['bea'],
      last_involved_employees_id: ['amir'],
      exclude_involved: true,
    },
  ],
  projects: [
    project('general', { teams: [], gps_locations: [] }),
    project('of-shop', { teams: ['shop'] }),
    project('at-mill', { gps_locations: ['mill'] }),
    project('shop-at-mill', { teams: ['shop'], gps_locations: ['mill'] }),
    project('null-teams', { teams: null }),
    project('stock-at-depot', { teams: ['stock'], gps_locations: ['depot'] }),
  ],
  parametrization: { gps_locations: ['mill', 'depot', 'office'].map((_id) => ({ _id })) },
}

test.each([
  ['ana', ['general', 'of-shop', 'shop-at-mill']],
  ['zoe', ['general']],
])('%s may book anywhere: %j', (_id, expected) => {
  expect(get_employee_projects({ _id }, company)).toEqual(expected)
})

test.each([
  ['ana', 'mill', ['general', 'of-shop', 'at-mill', 'shop-at-mill', 'null-teams']],
  ['ana', 'depot', ['general', 'of-shop', 'null-teams']],
  ['zoe', 'mill', ['general', 'at-mill', 'null-teams']],
])('%s may book at the %s: %j', (_id, place, expected) => {
  expect(get_employee_projects_for_location({ _id }, company, place)).toEqual(expected)
})

test('each project tells why it is open', () => {
  expect(get_employee_projects_for_location({ _id: 'ana' }, company, 'mill', true)).toEqual([
    { id: 'general', generic: true },
    { id: 'of-shop', team: true },
    { id: 'at-mill', location: true },
    { id: 'shop-at-mill', team: true, location: true },
    { id: 'null-teams', generic: true },
  ])
})

test('no open project is no list at all', () => {
  const closed = { projects: [project('shop', { teams: ['shop'] })] }
  expect(get_employee_projects({ _id: 'zoe' }, closed)).toBeUndefined()
  expect(get_employee_projects_for_location({ _id: 'zoe' }, closed, 'mill')).toBeUndefined()
})

test('a workplace is closed to whoever is in no team of its projects', () => {
  const placesOf = (_id: string, withMembers = false) =>
    get_employee_locations({ _id }, company, withMembers)?.map((place) => place._id)
  expect(placesOf('bea')).toEqual(['mill', 'depot', 'office'])
  expect(placesOf('amir')).toEqual(['mill', 'office'])
  expect(placesOf('amir', true)).toEqual(['mill', 'depot', 'office'])
  expect(get_employee_locations({ _id: 'ana' }, { projects: [] })).toBeNull()
})
