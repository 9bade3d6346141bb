/*
 * Checks who leads whom, at which level, and who shares a team, on a small invented company.
 * Nearly every test asks about the same `company` array, whose hierarchy is worked out at the
 * first question and then kept for that array. A test that edited the array in place would still
 * get the old answers, so other shapes, such as the circle, need an array of their own. Results
 * are sorted where their order only reflects how the walk met the people.
 */
import { expect, test } from 'vitest'
import {
  check_im_their_boss_in_any_level,
  get_my_levels_for_employee,
  im_their_boss_in_any_level,
  im_their_mate,
  my_teams_id,
  who_is_my_boss,
} from './teams'
import type { Team } from './types'

const team = (_id: string, leaders: string[], members: string[]): Team => ({
  _id,
  last_related_employees_id: leaders,
  last_involved_employees_id: members,
})

/**
 * Carla leads Bea and Ben through the board, and Ana directly through the stock. The team without
 * lists makes sure that missing leaders and members count as none.
 */
const company = [
  team('board', ['carla'], ['bea', 'ben']),
  // Its leaders are listed among its members too.
  team('shop', ['bea', 'ben'], ['bea', 'ben', 'ana', 'amir']),
  team('stock', ['carla'], ['ana']),
  { _id: 'empty' },
]

test('the leaders of an employee’s teams approve the requests', () => {
  expect(who_is_my_boss('ana', company).sort()).toEqual(['bea', 'ben', 'carla'])
  expect(who_is_my_boss('bea', company)).toEqual(['carla'])
  expect(who_is_my_boss('carla', company)).toEqual([])
  expect(who_is_my_boss(undefined, undefined)).toEqual([])
})

// Bea and Ben lead the shop together, and neither becomes the other's report, so Ben reaches only
// Amir and Ana. The unknown "x" adds nobody.
test('leading reaches down through the leaders below', () => {
  expect(im_their_boss_in_any_level('carla', company).sort()).toEqual(['amir', 'ana', 'bea', 'ben'])
  expect(im_their_boss_in_any_level(['x', 'ben'], company).sort()).toEqual(['amir', 'ana'])
  expect(im_their_boss_in_any_level(undefined, company)).toEqual([])
})

// Ana's first level is Bea, Ben and Carla, and her second is Carla again, now through the board.
// So one person can hold two levels for the same employee.
test.each([
  ['carla', 'ana', { 1: true, 2: true }],
  ['carla', 'amir', { 2: true }],
  ['bea', 'amir', { 1: true }], // not again at level 2 as the other leader’s companion
  ['ana', 'amir', undefined],
])('%s approves for %s at levels %j', (me, other, levels) => {
  expect(get_my_levels_for_employee([me], other, company)).toEqual(levels)
  expect(check_im_their_boss_in_any_level(me, other, company)).toBe(Boolean(levels))
})

test('teams that lead each other in a circle end', () => {
  const circle = [team('1', ['a'], ['b']), team('2', ['b'], ['c']), team('3', ['c'], ['a'])]
  expect(im_their_boss_in_any_level('a', circle).sort()).toEqual(['b', 'c'])
  expect(get_my_levels_for_employee('a', 'c', circle)).toEqual({ 2: true })
  // Walking up from "a" passes "c" and "b" and meets "a" again at level 3. Only the comparison of
  // the two ids keeps someone from being their own boss.
  expect(check_im_their_boss_in_any_level('a', 'a', circle)).toBe(false)
})

test('teams and mates of an employee', () => {
  expect(my_teams_id(['ana'], company)).toEqual(['shop', 'stock'])
  expect(my_teams_id(['nobody'], company)).toEqual([])
  // Bea and Ben are mates because the shop lists them as members; leading it would not be enough.
  expect(im_their_mate('amir', company).sort()).toEqual(['ana', 'bea', 'ben'])
})
