import type { CompanyParametrization } from '@/core/types'
import { readDate } from '@/quadrant/time'
import { scheduleBreaks, decimalToTimeString, locationText, timeOf } from './scheduleTexts'
import type { DayDescriptor, QuadrantSchedule, ShiftSequence } from '@/quadrant/types'

/** The hours of one day, and what is to be done where and by whom. */
export interface ScheduleDay extends DayDescriptor {
  /** The places at which the hours may be worked. */
  locations_id?: string[]
  /** The place at which they are planned. */
  location?: string
  skills?: string[]
  position?: string
  project?: string
  description?: string
}

/** What the time account has for somebody's day: a schedule, or an absence or holiday. */
export interface ScheduleEntry extends Pick<
  QuadrantSchedule,
  'name' | 'total_flex' | 'location' | 'skills' | 'position' | 'project'
> {
  date: Date
  day?: ScheduleDay
  sequence?: Pick<ShiftSequence, 'project'> & { description?: string }
  description?: string
  start?: Date
  end?: Date
  allDay?: boolean
  startTime?: Date
  endTime?: Date
}

/** One line of a day in somebody's week. */
export interface ScheduleEvent {
  startTime: Date
  endTime: Date
  allDay?: boolean
  title: string
  /** The whole title, where it had to be cut. */
  original_title?: string
  flexible?: boolean
  /** Of all breaks. */
  totalTime?: string
  /** Absent for holidays and leave. */
  schedule?: ScheduleDay
  name?: string
}

export interface Conversion {
  settings?: Partial<CompanyParametrization>
  /**
   * The backend's schedules carry the hours of their very day, those of the phone's engine only the pattern's. The newer
   * views, which show the former, also name each entry.
   */
  isFromBackend?: boolean
}

const longestTitle = 44

export function convertSchedulesToEvents(
  entries: readonly ScheduleEntry[] | undefined,
  conversion: Conversion = {},
): ScheduleEvent[] {
  return (entries ?? []).map((entry) => toScheduleEvent(entry, conversion))
}

function toScheduleEvent(entry: ScheduleEntry, { settings, isFromBackend }: Conversion): ScheduleEvent {
  const { day, date, allDay } = entry
  const hours = isFromBackend ? entry : day
  const title = titleOf(entry, hours, settings)
  const breaks = day?.breaks?.length ? day.breaks : undefined
  return {
    startTime: atClock(date, hours?.start ?? entry.startTime),
    endTime: atClock(date, hours?.end ?? entry.endTime),
    allDay,
    ...(title.length > longestTitle
      ? { title: `${title.slice(0, longestTitle - 1)}...`, original_title: title }
      : { title }),
    ...(isFlexible(entry) && { flexible: true }),
    ...(breaks && { totalTime: decimalToTimeString(scheduleBreaks(breaks)) }),
    ...(day && { schedule: withDetails(day, entry, isFromBackend) }),
    ...(isFromBackend && { name: day?.code || entry.name }),
  }
}

function atClock(day: Date, time: Date | undefined): Date {
  const moment = new Date(day)
  const clock = readDate(time)
  if (clock) moment.setHours(clock.getHours(), clock.getMinutes())
  return moment
}

const isFlexible = ({ total_flex, day }: ScheduleEntry) =>
  Boolean(day && (total_flex || (day.flex_start && day.flex_end)))

/** These words are the same in every language. */
function titleOf(
  entry: ScheduleEntry,
  hours: Pick<ScheduleEntry, 'start' | 'end'> | undefined,
  settings: Conversion['settings'],
): string {
  const { day, total_flex, name } = entry
  let title = name || 'Trabajo'
  if (day && isFlexible(entry)) {
    const duration = decimalToTimeString(hoursBetween(hours?.start, hours?.end) - scheduleBreaks(day.breaks))
    title = total_flex
      ? `${duration} horario flexible total`
      : `${duration} entre ${timeOf(day.flex_start)}h y ${timeOf(day.end)}h`
  }
  const places = locationText(day?.locations_id, settings?.gps_locations)
  return places ? `${title} (${places})` : title
}

/** A night's work ends by the clock before it begins. */
function hoursBetween(start: Date | undefined, end: Date | undefined): number {
  if (!start || !end) return 0
  const hours = (+end - +start) / 3_600_000
  return hours < 0 ? hours + 24 : hours
}

/** The account's own records stay as they are, for it remembers them. */
function withDetails(day: ScheduleDay, entry: ScheduleEntry, isFromBackend?: boolean): ScheduleDay {
  const { location, skills, position, sequence } = entry
  const details: ScheduleDay = { location, skills, position }
  if (sequence)
    Object.assign(details, given({ project: sequence.project, description: sequence.description }))
  if (isFromBackend) Object.assign(details, given({ project: entry.project, description: entry.description }))
  return { ...day, ...given(details) }
}

const given = (values: ScheduleDay): ScheduleDay =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined && value !== null))
