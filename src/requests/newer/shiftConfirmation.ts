import { findBy } from '@/core/lookup'

export type Confirmation = 'pending' | 'confirmed' | 'rejected'

/** A planned shift and what its employee says to it. */
export interface ShiftConfirmationEntry {
  schedule: {
    name?: string
    day?: { name?: string; start?: Date; end?: Date }
    /** Ids of the company's places and positions. */
    location?: string
    position?: string
  }
  confirmation_status: Confirmation
  /** What is wrong with a rejected shift. */
  rejection_reasons?: Record<string, boolean>
}

/** Whoever rejects a shift always objects to its hours. */
const defaultReasons = { schedule: true, position: false, location: false }

export function confirm(entry: ShiftConfirmationEntry, status: Confirmation): void {
  entry.confirmation_status = status
  if (status === 'rejected') entry.rejection_reasons ??= { ...defaultReasons }
  if (status === 'confirmed') delete entry.rejection_reasons
}

/** What all shifts have in common; "pending" when that is nothing. */
export const commonStatus = (
  entries: readonly ShiftConfirmationEntry[],
  status: Confirmation,
): Confirmation =>
  entries.every(({ confirmation_status }) => confirmation_status === status) ? status : 'pending'

export const hasPendingStatus = (entries: readonly ShiftConfirmationEntry[]): boolean =>
  entries.some(({ confirmation_status }) => confirmation_status === 'pending')

/** Such a rejection says nothing and must not be sent. */
export const withoutReasonStatus = (entries: readonly ShiftConfirmationEntry[]): boolean =>
  entries.some(
    ({ confirmation_status, rejection_reasons }) =>
      confirmation_status === 'rejected' &&
      rejection_reasons !== undefined &&
      !Object.values(rejection_reasons).includes(true),
  )

interface Named {
  _id: string
  name?: string
}

/** The shift's name with its place and position, unless it names them itself. */
export function transformName(
  { day, name: ownName, location, position }: ShiftConfirmationEntry['schedule'],
  places: readonly Named[] | undefined,
  positions: readonly Named[] | undefined,
): string {
  const name = day?.name || ownName || ''
  if (name.includes('/')) return name
  return [name, findBy(places, '_id', location)?.name, findBy(positions, '_id', position)?.name]
    .filter(Boolean)
    .join('/')
}
