import { expect, test } from 'vitest'
import type { Company, Employee, GpsLocation } from '@/core/types'
import { calculateDistance, find_location, get_distance } from './LocationService'

const ana = { _id: 'ana' } as Employee
/** A thousandth of a degree of latitude is 111 metres. */
const here = { lat: 40, lon: -3 }
const north = (thousandths: number) => ({ lat: 40 + thousandths / 1000, lon: -3 })
const distance = get_distance(here, north(1))!

function placeAt(locations: Partial<GpsLocation>[], position: { lat?: number; lon?: number } = here) {
  const gps_locations = locations.map((location, index) => ({ _id: String(index), ...location }))
  return find_location({ _id: 'c', parametrization: { gps_locations } } as Company, position, ana)?._id
}

test.each([
  ['a radius of exactly the distance', [{ coords: north(1), radius: distance }], '0'],
  ['a radius one metre too small', [{ coords: north(1), radius: distance - 1 }], undefined],
  ['no radius', [{ coords: north(900) }], '0'],
  [
    'the nearest out of reach',
    [
      { coords: north(2), radius: 999 },
      { coords: north(1), radius: 9 },
    ],
    undefined,
  ],
  ['two equally near', [{ coords: north(1) }, { coords: north(-1) }], '0'],
  ['places without a position', [{}, { coords: { lat: 0, lon: -3 } }, { coords: north(9) }], '2'],
])('with %s', (_, locations, found) => {
  expect(placeAt(locations)).toBe(found)
})

test('a position without a latitude is nowhere', () => {
  expect(placeAt([{ coords: here }], { lat: 0, lon: -3 })).toBeUndefined()
})

test('distances are whole metres, and none within the same place', () => {
  expect(get_distance({ lat: 40.4168, lon: -3.7038 }, { lat: 41.3874, lon: 2.1686 })).toBeCloseTo(505_000, -4)
  expect(calculateDistance(here, here)).toBeUndefined()
})
