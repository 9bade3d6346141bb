import { fromUTC } from '@/core/dates'
import type { RequestComment } from '@/core/types'

/**
 * When a comment was written, on this phone's clock. The classic screens store the instant and a role; the newer ones
 * store the clock on the wall, written as if it were Greenwich's.
 */
export function commentMoment({ date, role }: RequestComment): Date {
  const stored = new Date(date)
  return role ? stored : fromUTC(stored)
}
