import { describe, expect, test } from 'vitest'
import type { Employee } from '@/core/types'
import type { Presence } from '../ClockingRequest'
import { managedPeople } from './managedPeople'
import { pendingClockings, teamDays } from './teamDays'
import { clockingsOfReply } from './teamReply'
import { absencePeriod, involvedPeople, presenceToday, type AbsenceOfDay } from './whoIsInRules'

const at = (day: number, hours = 0) => new Date(2024, 2, day, hours)
const people = ['me', 'ana', 'ben'].map((_id) => ({ _id }) as Employee)
const teams = [{ _id: 't', last_related_employees_id: ['me'], last_involved_employees_id: ['ana'] }]

test.each([
  ['a leader', { employee: { _id: 'me' }, teams }, ['ana']],
  ['nobody without teams', { employee: { _id: 'me' } }, []],
  ['human resources', { employee: { _id: 'me', is_rrhh: true }, teams }, ['me', 'ana', 'ben']],
  [
    'human resources without the right',
    { employee: { _id: 'me', is_rrhh: true, prohibitions: { clocking: true } }, teams },
    [],
  ],
  ["the company's own user", { isExternal: true }, ['me', 'ana', 'ben']],
  ['somebody without a record', { teams }, []],
])('%s manages the right people', (_, viewer, ids) => {
  expect([...managedPeople({ isExternal: false, people, ...viewer })]).toEqual(ids)
})

test('the week shows each person once a day, and a night on both its days but not outside the week', async () => {
  const clocking = (request_id: string, startDate: Date, stopDate?: Date): Presence => ({
    type: 'clocking',
    request_id,
    startDate,
    stopDate,
  })
  const days = await teamDays(
    [
      { _id: 'ana', presences: [clocking('a', at(4, 8), at(4, 12)), clocking('b', at(4, 13), at(4, 17))] },
      { _id: 'ben', presences: [clocking('c', at(3, 22), at(4, 6)), clocking('d', at(5, 9))] },
    ],
    { start: at(4), end: at(10, 23) },
    at(5, 10),
  )
  const listed = [...days].map(([day, groups]) => [
    day,
    groups.map(({ employee_id, clockings }) => [employee_id, ...clockings.map((one) => one.request_id)]),
  ])
  expect(listed).toEqual([
    [
      '20240304',
      [
        ['ana', 'a', 'b'],
        ['ben', 'c'],
      ],
    ],
    ['20240305', [['ben', 'd']]],
  ])
})

test('only finished clockings typed by hand wait to be approved', () => {
  const base: Presence = { status: 'pending', subtype: 'manual', startDate: at(4, 8), stopDate: at(4, 9) }
  const presences = [
    { ...base, request_id: 'a' },
    { ...base, stopDate: undefined },
    { ...base, subtype: 'auto' },
    { ...base, status: 'done' },
  ]
  expect([...pendingClockings([{ _id: 'ana', presences }, { _id: 'ben' }])]).toEqual([
    ['ana', [presences[0]]],
  ])
})

test('the account of the backend tells times by the clock on the wall, and keeps proposals back', () => {
  const event = { request_type: 'clocking', start: '2024-03-04T08:00:00.000Z' as unknown as Date }
  const events = { a: event, b: { ...event, virtual: true }, c: { ...event, request_type: 'vacation' } }
  const [{ presences }] = clockingsOfReply({
    workers: [{ _id: 'ana', events: ['a', 'b', 'c', 'unknown'] }],
    ref_map: { events },
  })
  expect(presences).toMatchObject([{ type: 'clocking', startDate: at(4, 8) }])
  expect(presences).toHaveLength(1)
})

describe('who is in', () => {
  const inAt = (date: Date) => ({ last_clock_in: { date, location_match: { name: 'In' } } })
  const outAt = (date: Date) => ({ last_clock_out: { date, location_match: { name: 'Out' } } })
  test.each([
    [undefined, undefined, undefined],
    [outAt(at(4)), undefined, undefined],
    [inAt(at(4)), true, 'In'],
    [{ ...inAt(at(4)), ...outAt(at(4)) }, true, 'In'],
    [{ ...inAt(at(4)), ...outAt(at(5)) }, false, 'Out'],
  ])('%j', (clocking, isIn, place) => {
    const presence = presenceToday({ _id: 'ana', clocking } as Employee)
    expect([presence.isIn, presence.lastPlace?.name]).toEqual([isIn, place])
  })

  const hours = { startTime: at(1, 9), endTime: at(1, 11) }
  test.each<[string, AbsenceOfDay, string | undefined]>([
    ['from today', { startDate: at(5), endDate: at(7) }, '05/03/2024-07/03/2024'],
    ['until today', { startDate: at(3), endDate: at(5) }, '03/03/2024-05/03/2024'],
    ['until yesterday', { startDate: at(3), endDate: at(4) }, undefined],
    ['from tomorrow', { startDate: at(6), endDate: at(7) }, undefined],
    ['some hours of today', { startDate: at(5), ...hours }, '09:00-11:00'],
    ['some hours of yesterday', { startDate: at(4), ...hours }, undefined],
    ['work from home', { startDate: at(5), endDate: at(5), request_type: 'remoting' }, undefined],
    ['a broken one', { startDate: null, endDate: at(7) }, undefined],
  ])('an absence %s', (_, absence, period) => {
    const absences = [{ request_type: 'absence', ...absence }]
    const [today] = presenceToday({ _id: 'ana', absences } as Employee, at(5, 12)).absences
    expect(today && absencePeriod(today)).toBe(period)
  })

  test('members of a team see each other only where the team allows it', () => {
    const open = { ...teams[0], show_who_is_in_for_involved: true }
    const other = { ...open, last_involved_employees_id: ['ben'], last_related_employees_id: ['eva'] }
    expect([...involvedPeople('ana', [open, other])]).toEqual(['ana', 'me'])
    expect([...involvedPeople('ana', teams)]).toEqual([])
    expect([...involvedPeople(undefined, [open])]).toEqual([])
  })
})
