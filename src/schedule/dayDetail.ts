import { findBy } from '@/core/lookup'
import type { CompanyParametrization, Point } from '@/core/types'
import { t } from '@/l10n/translator'
import type { ScheduleDay, ScheduleEvent } from './ScheduleEvent'
import { timeOf } from './scheduleTexts'

interface Named {
  _id: string
  name?: string
}

const between = (start: Date | undefined, end: Date | undefined) =>
  `${t('common.between')} ${timeOf(start)} ${t('common.and')} ${timeOf(end)}`

export const displayStartTimeText = ({ start, flex_start }: ScheduleDay): string =>
  flex_start ? between(flex_start, start) : timeOf(start)

export const displayStopTimeText = ({ end, flex_end }: ScheduleDay): string =>
  flex_end ? between(flex_end, end) : timeOf(end)

/** One text for each break: how long it is and, where that is fixed, when. */
export const breakTexts = ({ breaks = [] }: ScheduleDay): string[] =>
  breaks.map(({ duration, start, end }) =>
    [duration && `${duration}m`, start && end && between(start, end)].filter(Boolean).join(' '),
  )

export interface ScheduleDetails {
  project?: string
  description?: string
  location?: string
  /** Where the location is, if anybody knows. */
  coords?: Point
  position?: string
  skills?: string
  /** The first of the places at which the day may be worked. */
  place?: string
}

/** What the company shows of a schedule besides its hours. */
export function scheduleDetails(
  schedule: ScheduleDay,
  settings: Partial<CompanyParametrization> = {},
): ScheduleDetails {
  const { project, description, location, position, skills, locations_id } = schedule
  const places = settings.gps_locations ?? []
  const place = findBy(places, '_id', location)
  const isShown = {
    project: !settings.hide_schedule_project,
    description: !settings.hide_schedule_description,
    // Being there hides it, whatever it says.
    location: settings.hide_schedule_location === undefined,
    position: settings.show_schedule_position === true,
    skills: settings.show_schedule_skills === true,
  }
  return {
    project: (isShown.project && project) || undefined,
    description: (isShown.description && description) || undefined,
    ...(isShown.location &&
      location && {
        location: place?.name ?? t('schedule-detail-modal.location'),
        coords: pointOf(place?.coords),
      }),
    position:
      isShown.position && position
        ? (findBy(settings.positions as Named[] | undefined, '_id', position)?.name ??
          t('schedule-detail-modal.position'))
        : undefined,
    skills: isShown.skills && skills ? skillNames(skills, settings) : undefined,
    place: locations_id?.length
      ? (findBy(places, '_id', locations_id[0])?.name ?? 'Localización')
      : undefined,
  }
}

const pointOf = ({ lat, lon }: Partial<Point> = {}): Point | undefined =>
  Number.isFinite(lat) && Number.isFinite(lon) ? { lat: lat!, lon: lon! } : undefined

function skillNames(ids: readonly string[], settings: Partial<CompanyParametrization>): string {
  const groups = settings.skills as { values?: Named[] }[] | undefined
  if (!groups) return ''
  const known = groups.flatMap(({ values = [] }) => values)
  return ids.map((id) => findBy(known, '_id', id)?.name ?? '').join(', ')
}

export interface DetailLine {
  label: string
  text: string
  /** Where on a map it is. */
  coords?: Point
}

/** All about one entry of a day, in the order and words of the classic screens or of the newer views. */
export function detailLines(
  { schedule, allDay, title, startTime, endTime }: ScheduleEvent,
  settings: Partial<CompanyParametrization> | undefined,
  isNewer = false,
): DetailLine[] {
  const line = (label: string, text: string | undefined, coords?: Point): DetailLine[] =>
    text === undefined ? [] : [{ label: label && t(label), text, coords }]
  const hours = (start: string, end: string) => [
    ...line('schedule-detail-modal.entry-time', start),
    ...line('schedule-detail-modal.exit-time', end),
  ]
  if (!schedule) {
    // In the newer views the title stands above the lines.
    if (allDay) return line('calendar.all-day', isNewer ? '' : title)
    return [...(isNewer ? [] : line('', title)), ...hours(timeOf(startTime), timeOf(endTime))]
  }

  const { project, description, location, coords, position, skills } = scheduleDetails(schedule, settings)
  const notes = line('common.notes', description)
  const breaks = isNewer && !schedule.breaks ? undefined : breakTexts(schedule).join(isNewer ? '\n' : ', ')
  return [
    ...hours(displayStartTimeText(schedule), displayStopTimeText(schedule)),
    ...line('schedule-detail-modal.rest', breaks),
    ...line('schedule-detail-modal.project', project),
    ...(isNewer ? [] : notes),
    ...line('schedule-detail-modal.location', location, coords),
    ...line('schedule-detail-modal.position', position),
    ...line('schedule-detail-modal.skills', skills),
    ...(isNewer ? notes : []),
  ]
}
