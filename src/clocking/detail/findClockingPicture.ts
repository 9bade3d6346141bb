import type { ClockingPhoto, ClockingRequest } from '../ClockingRequest'

const HOUR = 3_600_000

/** The kiosk writes the clock on its wall; its offset says how far that is from the instant. */
const takenAt = ({ create_date, offset = 0 }: ClockingPhoto) =>
  create_date ? new Date(create_date).getTime() - offset * HOUR : NaN

/**
 * The photo that a kiosk took at the clock in or the clock out. A kiosk takes at most one at each, so of two the order
 * tells, and one belongs to the nearer end.
 */
export function findClockingPicture<Photo extends ClockingPhoto>(
  end: 'start' | 'stop',
  { data }: Pick<ClockingRequest, 'data'>,
  documents: readonly Photo[] | undefined,
): Photo | undefined {
  const { startDate, stopDate, startKiosk, stopKiosk } = data
  if (!(end === 'start' ? startDate : stopDate)) return undefined
  const photos = documents?.filter(({ type }) => type === 'clocking_photo') ?? []
  if (photos.length === 2) return photos[end === 'start' ? 0 : 1]
  if (photos.length !== 1) return undefined

  const [photo] = photos
  const [own, other] = end === 'start' ? [startKiosk, stopKiosk] : [stopKiosk, startKiosk]
  if (own) return photo
  if (other || !startDate || !stopDate) return undefined
  const fromStart = Math.abs(takenAt(photo) - startDate.getTime())
  const fromStop = Math.abs(takenAt(photo) - stopDate.getTime())
  const isNearer = end === 'start' ? fromStart < fromStop : fromStop < fromStart
  return isNearer ? photo : undefined
}
