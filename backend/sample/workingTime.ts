/*
 * Builds the sample settings for working time: schedules, company calendars and a vacation policy.
 * The helper week turns one or two sets of hours into seven day entries, and each schedule places
 * these in descriptors, one for the full year and, for the office, another for the summer.
 * Schedules and calendars are made anew from the moment passed in, so their dates move with it.
 * Records refer to each other by ids that settingId derives from a text key, so the same key has
 * to be written wherever the same record is meant.
 */
import { madrid, timeOfDay } from '../clock.ts'
import { yearsOf } from '../masterData/publicCalendars.ts'
import { settingId } from './ids.ts'

interface Hours {
  from: string
  to: string
  /**
   * Left out or 0, the day gets an empty list of breaks and hasBreaks is false.
   */
  breakMinutes?: number
  /** The places at which they may be worked. */
  locations_id?: string[]
}

/** Seven day patterns, Sunday first: the same hours from Monday to Friday, another on Friday if given. */
function week(hours: Hours, friday: Hours = hours): Record<string, unknown>[] {
  // The position in this list is the weekday, so places 0 and 6 stay undefined and come out as
  // empty objects, days without hours. The office passes 08:00 to 15:00 as its Friday, so place 5
  // alone differs there, and it has no break.
  return [undefined, hours, hours, hours, hours, friday, undefined].map((day) =>
    day
      ? {
          start: timeOfDay(day.from),
          end: timeOfDay(day.to),
          breaks: day.breakMinutes ? [{ duration: day.breakMinutes, omit_break: true }] : [],
          hasBreaks: Boolean(day.breakMinutes),
          locations_id: day.locations_id,
        }
      : {},
  )
}

/** Office hours with a summer timetable, the factory's mornings, and the hours that salespeople choose. */
export function schedules(now: Date): Record<string, unknown>[] {
  // The summer descriptor covers this one year only: a moment in 2025 gives July 1 to August 31 of
  // 2025.
  const year = now.getUTCFullYear()
  return [
    {
      _id: settingId('schedule:oficina'),
      name: 'Oficina',
      tz: 'Europe/Madrid',
      color: '#3F7CAC',
      descriptors: [
        {
          fullYearDescriptor: true,
          days: week({ from: '09:00', to: '18:00', breakMinutes: 60 }, { from: '08:00', to: '15:00' }),
        },
        {
          start: madrid(`${year}-07-01`),
          end: madrid(`${year}-08-31`, '23:59'),
          days: week({ from: '08:00', to: '15:00' }),
        },
      ],
    },
    {
      _id: settingId('schedule:fabrica'),
      name: 'Fábrica, mañanas',
      tz: 'Europe/Madrid',
      color: '#B5651D',
      descriptors: [
        {
          fullYearDescriptor: true,
          days: week({
            from: '07:00',
            to: '15:00',
            breakMinutes: 20,
            locations_id: [settingId('gps:fabrica')],
          }),
        },
      ],
    },
    {
      _id: settingId('schedule:comercial'),
      name: 'Red comercial',
      tz: 'Europe/Madrid',
      color: '#6A994E',
      total_flex: true,
      descriptors: [
        { fullYearDescriptor: true, days: week({ from: '09:00', to: '18:00', breakMinutes: 60 }) },
      ],
    },
  ]
}

/**
 * Kept outside the function so that others can point to the calendar without building it.
 */
export const companyCalendarId = settingId('calendar:empresa')

/** The company's calendar takes the city's holidays in and adds the company's own. */
export function companyCalendars(now: Date): Record<string, unknown>[] {
  // The first calendar names the second by the key 'calendar:cierres', which must stay equal in
  // both places. Its own list of days is empty; December 24 and 31 stand in the second.
  return [
    {
      _id: companyCalendarId,
      name: 'Calendario laboral de Madrid',
      parent: 'Madrid',
      companyCalendars: [settingId('calendar:cierres')],
      years: yearsOf(now, []),
    },
    {
      _id: settingId('calendar:cierres'),
      name: 'Cierres de empresa',
      isCompanyCalendar: true,
      years: yearsOf(now, [
        ['12-24', 'Nochebuena'],
        ['12-31', 'Nochevieja'],
      ]),
    },
  ]
}

/**
 * Saturday and Sunday are free days and is_natural is false, in keeping with the name: the 23 are
 * working days.
 */
export const vacationPolicies = [
  {
    _id: settingId('vacation:laborables'),
    name: '23 días laborables',
    days_count: 23,
    is_natural: false,
    spend_before: { day: 31, month: 0 },
    freeDays: ['Saturday', 'Sunday'],
    allow_vacation_fraction: true,
  },
]
