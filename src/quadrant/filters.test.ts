/*
 * Tries the entity filters, the project lookup, the yearly policies and the record identifiers on
 * small records made by hand. In an entity map true means left out and false wanted; the two
 * filters differ in how they take a key that the map does not name.
 */
import { expect, test } from 'vitest'
import {
  filter_data_by_entity,
  filter_location_position,
  get_policy,
  mongoObjectId,
  project_finder,
} from './filters'
import type { EntityMap, Policy } from './types'

const dates = { $gte: new Date(), $lte: new Date() }
const items = [{ location: 'A' }, { location: 'B' }, { location: 'C' }, {}]
/**
 * No skills map is given, so asking for skills must change nothing; if it did filter, no item
 * would pass.
 */
const kept = (locations: EntityMap) =>
  filter_location_position({ dates, locations }, items, ['locations', 'skills']).map(
    ({ location }) => location ?? 'none',
  )

// The first two maps do not name C, and an unnamed place is dropped as soon as the map leaves
// something out.
test.each([
  [{ A: false, B: true }, ['A']],
  [{ A: false, B: true, _none: false }, ['A', 'none']],
  [{ A: false, B: false }, ['A', 'B', 'C', 'none']], // nothing is left out, so the map does not filter
])('the map %j keeps the shifts at %j', (map, locations) => {
  expect(kept(map)).toEqual(locations)
})

test.each([
  [{ skills: ['a'] }, true],
  [{ skills: ['a', 'b'] }, false], // something of it is still wanted
  [{ skills: [] }, true],
  [{ skills: ['b'] }, false],
])('with skill "a" and "none" left out, %j is hidden: %s', (record, hidden) => {
  // An empty list counts as _none, which is left out here, so that record is hidden.
  const skills = { a: true, b: false, _none: true }
  expect(filter_data_by_entity(record, { dates, skills, hide_all_data_when_filtering: true })).toBe(hidden)
  expect(filter_data_by_entity(record, { dates, skills })).toBe(false)
})

test('finds a project by its code, be it a number or a text', () => {
  const project = { accountProject: 12 }
  expect(project_finder({ _id: 'c', projects: [project] }, '12')).toBe(project)
})

const year = (y: number) => new Date(y, 0, 1)
/**
 * get_policy writes missing fields into the replacement objects themselves, and the copies made
 * below share them. The cases agree on description and id, so their order does not matter.
 */
const yearly: Policy = {
  _id: 'p',
  name: 'base',
  description: 'base',
  override: [
    { year: year(2023), name: '2023' },
    { year: year(2024), name: '2024' },
  ],
}
/**
 * Only the month and day of this date count. With months from 0, 30 June 2024 becomes 20240530,
 * below the start at 20240601, so 2023 still holds.
 */
const from_july = { ...yearly, not_natural_year: true, not_natural_date: new Date(2000, 6, 1) }

test.each([
  ['by calendar year', '2022-12-31', 'base', yearly],
  ['by calendar year', '2024-03-01', '2024', yearly],
  ['by calendar year', '2025-03-01', '2024', yearly],
  ['from July', '2024-06-30', '2023', from_july],
  ['from July', '2024-07-01', '2024', from_july],
  ['from a day nobody set', '2024-03-01', '2024', { ...yearly, not_natural_year: true }],
])('a policy %s is on %s that of %s', (_, date, name, policy) => {
  // The time makes the text local; a bare date would be read as UTC and could fall on the day
  // before.
  expect(get_policy(policy, new Date(`${date}T00:00`))).toMatchObject({ name, description: 'base', _id: 'p' })
})

test('identifiers begin with the time and differ', () => {
  const ids = [mongoObjectId(), mongoObjectId()]
  for (const id of ids) expect(id).toMatch(/^[0-9a-f]{24}$/)
  expect(ids[0]).not.toBe(ids[1])
  // The first eight hex digits are the seconds since 1970.
  expect(Math.abs(parseInt(ids[0].slice(0, 8), 16) - Date.now() / 1000)).toBeLessThan(2)
})
