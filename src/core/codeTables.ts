/*
 * Holds fixed tables for lookup, in two shapes. Provinces and request types are lists of rows with
 * code and name, in a set order. File kinds and event ranks are maps by key, whose value type
 * includes undefined, so that a caller has to deal with an unknown key. They are read-only for the
 * type checker alone; nothing freezes them at run time, and every importer shares the same
 * objects.
 */
import type { CodeRow } from './types'

/**
 * The place in this list makes the code, so the order must stay although it is not quite
 * alphabetical: Madrid at index 27 gets '28', and Melilla, the last of 52, gets '52'. A name put
 * in or taken out would shift the codes of all that follow.
 */
const provinceNames = [
  ...['Álava', 'Albacete', 'Alicante', 'Almería', 'Ávila', 'Badajoz', 'Baleares', 'Barcelona', 'Burgos'],
  ...['Cáceres', 'Cádiz', 'Castellón', 'Ciudad Real', 'Córdoba', 'La Coruña', 'Cuenca', 'Gerona', 'Granada'],
  ...['Guadalajara', 'Guipúzcoa', 'Huelva', 'Huesca', 'Jaén', 'León', 'Lérida', 'La Rioja', 'Lugo', 'Madrid'],
  ...['Málaga', 'Murcia', 'Navarra', 'Orense', 'Asturias', 'Palencia', 'Las Palmas', 'Pontevedra'],
  ...['Salamanca', 'Santa Cruz de Tenerife', 'Cantabria', 'Segovia', 'Sevilla', 'Soria', 'Tarragona'],
  ...['Teruel', 'Toledo', 'Valencia', 'Valladolid', 'Vizcaya', 'Zamora', 'Zaragoza', 'Ceuta', 'Melilla'],
]

/** By their official codes, which count from "01"; the last two rows are no provinces. */
export const provinces: readonly CodeRow[] = [
  ...provinceNames.map((name, index) => ({ code: String(index + 1).padStart(2, '0'), name })),
  { code: '53', name: 'Otros territorios' },
  { code: '66', name: 'Extranjero' },
]

/**
 * Only the family rows have a `shortName`; the others offer just their `name`.
 */
export const requestTypeLabels: readonly CodeRow[] = [
  { code: 'absence', name: 'Ausencia' },
  { code: 'sickness', name: 'Baja médica' },
  { code: 'vacation', name: 'Vacaciones' },
  { code: 'overtime', name: 'Horas extra' },
  { code: 'wedding', name: 'Matrimonio' },
  { code: 'family_admission', name: 'Hospitalización de familiar', shortName: 'Hospit. de familiar' },
  { code: 'family_death', name: 'Defunción de familiar', shortName: 'Defunción de familiar' },
  {
    code: 'family_surgery',
    name: 'Intervención quirúrgica de familiar',
    shortName: 'Intervención de familiar',
  },
  {
    code: 'family_accident',
    name: 'Accidente/enfermedad grave de familiar',
    shortName: 'Accidente de familiar',
  },
  { code: 'moving_from_home', name: 'Mudanza' },
  { code: 'test', name: 'Examen' },
  { code: 'public_duty', name: 'Deber público' },
  { code: 'others', name: 'Otros justificantes' },
  { code: 'remoting', name: 'Teletrabajo' },
  { code: 'custom_vek', name: 'Viaje-Cliente-Administración-Otros' },
]

/**
 * A new kind has to be added here before `mimeTypes` can name it.
 */
export type FileKind = 'image' | 'pdf'

/** Kinds of file by extension, in lower case and without the dot. */
export const mimeTypes: Readonly<Record<string, FileKind | undefined>> = {
  jpg: 'image',
  jpeg: 'image',
  png: 'image',
  gif: 'image',
  pdf: 'pdf',
}

/** Orders calendar events that begin at the same time, the lowest first. */
export const typeRanks: Readonly<Record<string, number | undefined>> = {
  sickness: 7,
  workplaceBankHoliday: 6,
  remoting: 5,
  overtime: 4,
  absence: 3,
  bankholiday: 2,
  vacation: 1,
}
