import { clone } from '@/core/dates'
import type { Company, Employee, GpsLocation, Point } from '@/core/types'
import type { LocationMatch } from './ClockingRequest'

const earthRadius = 6_371_008.8
const radians = (degrees: number) => (degrees * Math.PI) / 180

/** Whole metres between two points. */
export function get_distance(a: Point | undefined, b: Point | undefined): number | undefined {
  if (!a || !b) return undefined
  const latitude = Math.sin(radians(b.lat - a.lat) / 2)
  const longitude = Math.sin(radians(b.lon - a.lon) / 2)
  const chord = latitude ** 2 + Math.cos(radians(a.lat)) * Math.cos(radians(b.lat)) * longitude ** 2
  return Math.round(2 * earthRadius * Math.asin(Math.min(1, Math.sqrt(chord))))
}

/** Sources that know nothing write zeros. */
const isPlace = (point: Partial<Point> | undefined): point is Point => Boolean(point?.lat && point.lon)

/** The nearest workplace, if the position lies within its radius; a farther one with a wider radius does not count. */
export function find_location(
  company: Company | undefined,
  position: Partial<Point> | undefined,
  employee: Employee | undefined,
): LocationMatch | null {
  const locations = company?.parametrization?.gps_locations
  if (!employee || !locations || !isPlace(position)) return null

  let nearest: GpsLocation | undefined
  let distance = Infinity
  for (const location of locations) {
    const away = isPlace(location.coords) ? get_distance(location.coords, position)! : Infinity
    if (away >= distance) continue
    nearest = location
    distance = away
  }
  if (!nearest || (nearest.radius && distance > nearest.radius)) return null
  return { ...clone(nearest), distance }
}

/** Nothing for the same place: there is no distance to tell of. */
export const calculateDistance = (
  a: Partial<Point> | undefined,
  b: Partial<Point> | undefined,
): number | undefined => (isPlace(a) && isPlace(b) && get_distance(a, b)) || undefined
