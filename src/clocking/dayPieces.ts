import dayjs from 'dayjs'

/** The part of a time range that lies on one calendar day. */
export interface DayPiece {
  startDate: Date
  stopDate: Date
  /** The day on which the range began, where that is another one. */
  startsOtherDay?: string
  /** The day on which the range ends, where that is another one. */
  endsOtherDay?: string
}

const dayText = (day: dayjs.Dayjs) => day.format('dddd DD MMM')

const isSameDay = (one: Date, other: Date) =>
  one.getDate() === other.getDate() &&
  one.getMonth() === other.getMonth() &&
  one.getFullYear() === other.getFullYear()

function dayPieces(start: dayjs.Dayjs, stop: dayjs.Dayjs, afterMidnight: number): DayPiece[] {
  if (!stop.isAfter(start, 'day')) return [{ startDate: start.toDate(), stopDate: stop.toDate() }]
  const pieces: DayPiece[] = []
  // What ends at midnight has nothing left for the day that begins then.
  for (let day = start.startOf('day'); day.isBefore(stop); day = day.add(1, 'day').startOf('day')) {
    const isFirst = day.isSame(start, 'day')
    const midnight = day.add(1, 'day').startOf('day')
    const isLast = !midnight.isBefore(stop)
    const end = midnight.add(afterMidnight, 'millisecond')
    pieces.push({
      startDate: (isFirst ? start : day).toDate(),
      stopDate: (isLast ? stop : end).toDate(),
      ...(!isFirst && { startsOtherDay: dayText(start) }),
      ...(!isLast && { endsOtherDay: dayText(stop) }),
    })
  }
  return pieces
}

/** Splits a range by calendar days; a piece that goes on ends within the first second of the next day. */
export const getArrayFromRangeDates = (start: dayjs.ConfigType, stop?: dayjs.ConfigType): DayPiece[] =>
  dayPieces(dayjs(start), dayjs(stop), 999)

/** The same with pieces that end at midnight exactly. */
export function getArrayFromRangePlainDates(start: Date, stop?: Date | null): DayPiece[] {
  const end = stop ?? new Date()
  // Nearly all are of this kind, and the clockings of a whole company come by the ten thousand.
  if (isSameDay(start, end)) return [{ startDate: new Date(start), stopDate: new Date(end) }]
  return dayPieces(dayjs(start), dayjs(end), 0)
}
