import type { DocumentEntry, GpsLocation, Point, Request, RequestComment } from '@/core/types'
import type { LocationMatch as PresenceLocation, Presence as EnginePresence } from '@/quadrant/types'

/** Where the phone was. */
export interface GpsPosition extends Point {
  /** Only Android says what told it: "gps", or "network" for the mobile antennas. */
  provider?: string
}

/** The workplace at a position; without a distance the user picked it by hand. */
export interface LocationMatch extends GpsLocation {
  /** Whole metres. */
  distance?: number
}

export interface ClockingTask {
  _id: string
  desc: string
}

export interface ClockingPhoto extends DocumentEntry {
  create_date?: Date
  /** Of the device that took it, in hours and with the web view's sign: UTC+1 is -1. */
  offset?: number
}

/** A type, not an interface, so that it passes as the data of any request. */
export type ClockingData = {
  startDate?: Date
  /** Absent while the clocking is open. */
  stopDate?: Date
  /** When the phone began to clock in, and confirmed the clock out. */
  clockingStartDate?: Date
  clockingStopDate?: Date
  start_location?: GpsPosition
  stop_location?: GpsPosition
  start_location_match?: LocationMatch
  stop_location_match?: LocationMatch
  /** Durations as the time of day of some date; midnight means that none was given. */
  effective_time_clocking_hours_date?: Date | null
  non_effective_time_clocking_hours_date?: Date | null
  non_effective_time_clocking?: boolean
  clocking_reason?: string
  /** The `accountProject` of a project. */
  clocking_project?: string
  description?: string
  comments?: RequestComment[] | null
  /** Written by the backend: clocked at a kiosk. */
  startKiosk?: boolean
  stopKiosk?: boolean
}

export interface ClockingRequest extends Request {
  type: 'clocking'
  subtype?: 'auto' | 'manual'
  status?: 'pending' | 'done' | 'rejected' | 'canceled'
  employees_id?: string
  data: ClockingData
  manual_desc_code?: ManualDescCode[]
  /** Clocked live, then turned manual. */
  auto2manual?: boolean
  /** Clocked without a check of the place. */
  itinerant?: boolean
  force_conflict?: boolean
  /** The backend's own; handed back as it came. */
  geometry?: unknown
  tasks?: ClockingTask[]
  documents?: ClockingPhoto[]
  virtually_confirmed?: boolean
  mobile?: boolean
}

/** Why a clocking is not, or no longer, automatic. */
export type ManualDescCode =
  | 'START_NO_LOCATION'
  | 'STOP_NO_LOCATION'
  | 'START_NO_MATCHING_LOCATION'
  | 'STOP_NO_MATCHING_LOCATION'
  | 'NO_GPS_PERMISSION_START'
  | 'NO_GPS_PERMISSION_STOP'
  | 'MODIFIED_CLOCKING_DETAIL'

/** The summary of a clocking that an employee's record carries. */
export interface Presence extends EnginePresence {
  location_match_in?: PresenceLocation
  location_match_out?: PresenceLocation
  person_id?: string
}

/** The same summary, made on the phone of a record that has just been stored. */
export const presenceOf = ({ _id, type, subtype, status, data }: ClockingRequest): Presence => ({
  request_id: _id,
  type,
  subtype,
  status,
  startDate: data.startDate,
  stopDate: data.stopDate,
  location_match_in: data.start_location_match,
  location_match_out: data.stop_location_match,
})

/** One of the user's clockings, or its part on one calendar day, as the week lists it. */
export interface ClockingWeekEvent extends Presence {
  /** An open clocking ends now. */
  startTime: Date
  endTime: Date
  /** Of the whole clocking, where this is a part of it; no end while it is open. */
  presence_start?: Date
  presence_end?: Date
  isOpen?: boolean
}

export function addManualDescCode(clocking: ClockingRequest, code: ManualDescCode): void {
  const codes = (clocking.manual_desc_code ??= [])
  if (!codes.includes(code)) codes.push(code)
}

export function removeManualDescCode(clocking: ClockingRequest, code: ManualDescCode): void {
  const left = clocking.manual_desc_code?.filter((other) => other !== code)
  if (left?.length) clocking.manual_desc_code = left
  else delete clocking.manual_desc_code
}
