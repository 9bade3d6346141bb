/*
 * Gives an event the title, description, colour and zoned times with which it is shown.
 * format_event drives the rest and writes its results on the record it receives, so a caller who
 * needs the original must pass a copy. Names and colours come from the company's settings where
 * these are filled in, and from fixed defaults otherwise. The order inside format_event matters:
 * the title needs the employee's name, and making the title also settles the kind that the colour
 * depends on.
 */
import type { Parametrization, QuadrantEvent } from './types'
import { DEFAULT_ZONE, merge_tz, readDate } from './time'

type Settings = Parametrization | null | undefined

/** Spanish names of the kinds and subtypes of events. */
const NAMES: Record<string, string | undefined> = {
  absence: 'Ausencia',
  sickness: 'Baja médica',
  vacation: 'Vacaciones',
  overtime: 'Horas extra/complementarias',
  remoting: 'Teletrabajo',
  custom_vek: 'Viaje-Cliente-Administración-Otros',
  birth: 'Nacimiento/Adopción',
  wedding: 'Matrimonio',
  family_admission: 'Hospitalización de familiar',
  family_death: 'Defunción de familiar',
  family_surgery: 'Intervención quirúrgica de familiar',
  family_accident: 'Accidente/enfermedad grave de familiar',
  moving_from_home: 'Mudanza',
  test: 'Examen',
  public_duty: 'Deber público',
  others: 'Otros justificantes',
  clocking: 'Fichaje',
  compensation_bank_holiday: 'Compensación trabajo en festivo',
  unpaid_leave: 'Permiso sin sueldo',
  covid19: 'COVID-19',
  company_absence: 'Permiso empresa',
  personal_matter: 'Asuntos propios',
  union: 'Horas sindicales',
  strike: 'Huelga',
  local_bank_holiday: 'Festivo local',
  breastfeeding: 'Lactancia',
  unavailability: 'Indisponibilidad',
}

/** The name of a kind, which the company may have set for two of them. */
function name_of(kind: string | undefined, settings: Settings): string | undefined {
  if (!kind) return undefined
  // An empty custom text falls back to the name in the table, whereas personal matters, once
  // customised, fall back to a text of their own.
  if (kind === 'unpaid_leave' && settings?.custom_unpaid_leave && settings.custom_unpaid_leave_text) {
    return settings.custom_unpaid_leave_text
  }
  if (kind === 'personal_matter' && settings?.custom_personal_matter) {
    return settings.custom_personal_matter_text || 'Exceso de horas'
  }
  // An unknown kind gives undefined, which lets the caller try the next name.
  return NAMES[kind]
}

export function getTitleFromEvent(event: QuadrantEvent, settings?: Settings): string {
  // This stays on the event: a record without a kind is a clocking from here on.
  event.request_type ||= 'clocking'
  // The subtype wins if it has a name. A wedding becomes 'Matrimonio', but medical_specialist is
  // not in the table, so that absence is called 'Ausencia'.
  const name = name_of(event.request_subtype, settings) ?? name_of(event.request_type, settings)
  return `${name ?? event.request_type} de ${event.employee_full_name}`
}

/** The title, followed by the times of a request for some hours. */
export function getDescriptionFromEvent(event: QuadrantEvent, settings?: Settings): string {
  const title = getTitleFromEvent(event, settings)
  const start = readDate(event.startTime)
  const end = readDate(event.endTime)
  // Both times are needed; with only one readable, the title stands alone.
  return start && end ? `${title} ${clock(start)} - ${clock(end)}` : title
}

/**
 * Reads the local clock and pads only the minutes: five past nine is 9:05.
 */
function clock(time: Date): string {
  return `${time.getHours()}:${String(time.getMinutes()).padStart(2, '0')}`
}

/**
 * An empty colour in the settings counts as not set. Kinds without a case, such as clocking or
 * overtime, get undefined.
 */
export function getColorForEvent(event: QuadrantEvent, settings?: Settings): string | undefined {
  switch (event.request_type) {
    case 'vacation':
      return settings?.vacationColor || '#8BC34A'
    case 'absence':
      if (event.request_subtype === 'unpaid_leave') return settings?.unpaidLeaveColor || '#FB8C00'
      if (event.request_subtype === 'personal_matter') return settings?.personalMatterColor || '#9CCC65'
      return settings?.absenceColor || '#FB8C00'
    case 'sickness':
      return settings?.sicknessColor || '#F44336'
    case 'remoting':
      return settings?.remotingColor || '#9E9E9E'
    case 'custom_vek':
      return settings?.custom_vekColor || '#1FC78F'
    case 'unavailability':
      return settings?.unavailabilityColor || '#6E9E9E'
  }
}

export interface EventOwner {
  _id?: string
  companies_id?: string
  employee_full_name?: string
  tz?: string | { timezone?: string }
}

/** Completes the record with its owner, what a list shows of it, and its times in the employee's zone. */
export function format_event<T extends QuadrantEvent>(event: T, worker: EventOwner, settings?: Settings): T {
  // Ids already on the event survive when the worker has none, but the name is replaced in any
  // case.
  if (worker._id) event.employees_id = worker._id
  if (worker.companies_id) event.companies_id = worker.companies_id
  event.employee_full_name = worker.employee_full_name
  event.title = getTitleFromEvent(event, settings)
  event.description = getDescriptionFromEvent(event, settings)
  event.color = getColorForEvent(event, settings)

  const worker_zone = typeof worker.tz === 'object' ? worker.tz.timezone : worker.tz
  // The event's own zone goes before the worker's. Five past nine on 10 July 2024 becomes 07:05
  // UTC for Madrid and 14:05 UTC for Bogota.
  const zone = event.tz?.timezone || worker_zone || DEFAULT_ZONE
  // The times of a timed event take precedence over the bounds of its record.
  const start = event.start_time ?? event.start
  const end = event.end_time ?? event.end
  if (start) event.start_tz = merge_tz(start, start, zone)
  if (end) event.end_tz = merge_tz(end, end, zone)
  return event
}
