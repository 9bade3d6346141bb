import { expect, test } from 'vitest'
import type { ClockingRequest } from '../ClockingRequest'
import { completeClocking } from './completeClocking'
import { settlePlace, type Place } from './place'

const matched: Place = { is: 'matched', match: { _id: 'port', name: 'Port', distance: 12 } }
const elsewhere: Place = { is: 'elsewhere' }
const unknown: Place = { is: 'unknown' }

const clocking = (more: Partial<ClockingRequest> = {}): ClockingRequest => ({
  type: 'clocking',
  subtype: 'auto',
  data: {},
  ...more,
})

function after(places: Place[], mayRoam = false, request = clocking()): ClockingRequest {
  for (const place of places) settlePlace(request, request._id ? 'out' : 'in', place, mayRoam)
  return request
}

test('each position decides anew whether a clocking needs approval', () => {
  expect(after([matched])).toMatchObject({ subtype: 'auto', data: { start_location_match: { _id: 'port' } } })
  expect(after([matched, elsewhere])).toEqual(
    clocking({
      subtype: 'manual',
      auto2manual: true,
      manual_desc_code: ['START_NO_MATCHING_LOCATION'],
      data: {},
    }),
  )
  expect(after([elsewhere, elsewhere, matched])).toEqual(after([matched]))
  expect(after([unknown]).manual_desc_code).toEqual(['START_NO_LOCATION'])
})

test('who may clock anywhere never needs approval for the place', () => {
  for (const place of [elsewhere, unknown]) {
    expect(after([place], true)).toEqual(clocking({ itinerant: true }))
  }
})

test('a clocking typed by hand stays so wherever it ends, one made live becomes automatic again', () => {
  const stored = (subtype: 'auto' | 'manual') =>
    clocking({ _id: 'a', subtype, _original: clocking({ _id: 'a', subtype }) })
  expect(after([elsewhere, matched], false, stored('manual')).subtype).toBe('manual')
  expect(after([elsewhere, matched], false, stored('auto')).subtype).toBe('auto')
})

test.each([
  ['typed into the clocking earlier gives way to the one that', 'earlier', 'port'],
  ['just picked by hand stays, whatever', 'picked', 'picked'],
])('a workplace for the end that was %s the phone finds', (_, known, sent) => {
  const open = (_id: string) => clocking({ _id: 'a', data: { stop_location_match: { _id, name: 'Office' } } })
  const shown = { ...open(known), _original: open('earlier') }
  expect(after([matched], false, shown).data.stop_location_match?._id).toBe(sent)
})

test('a clocking begins at the tap on the button, and without a position is none of the live ones', () => {
  const pressedAt = new Date(2024, 2, 5, 9)
  const shown = clocking()
  const circumstances = { direction: 'in', pressedAt, position: undefined, isForbidden: true } as const
  const sent = completeClocking(shown, { ...circumstances, mayRoam: false })
  expect(sent).toMatchObject({
    subtype: 'manual',
    manual_desc_code: ['NO_GPS_PERMISSION_START'],
    data: { startDate: pressedAt, clockingStartDate: pressedAt },
  })
  expect(shown).toEqual(clocking())
  expect(completeClocking(shown, { ...circumstances, mayRoam: true }).subtype).toBe('auto')
})
