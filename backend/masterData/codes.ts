/*
 * Holds the codes for absences, sickness, relatives, expenses, payments and languages, with their
 * labels. Each code maps to a pair of texts, Spanish first and English second, so swapping a pair
 * shows the wrong language without any type error. The keys are the codes themselves and have to
 * match exactly wherever one is looked up.
 */
import type { Words } from '../words.ts'

/**
 * Any string is accepted as a key, so the compiler doesn't notice a misspelled or missing code.
 */
type Codes = Record<string, Words>

/**
 * Shares no code with sicknessLeaves, so a code tells which of the two tables it belongs to:
 * "birth" is here, "maternity_leave" there.
 */
export const absenceTypes: Codes = {
  personal_matter: ['Asuntos propios', 'Personal matters'],
  wedding: ['Matrimonio', 'Wedding'],
  birth: ['Nacimiento/Adopción', 'Birth/Adoption'],
  breastfeeding: ['Lactancia', 'Breastfeeding'],
  family_admission: ['Hospitalización de familiar', 'Relative in hospital'],
  family_death: ['Defunción de familiar', 'Death of a relative'],
  family_surgery: ['Intervención quirúrgica de familiar', 'Surgery of a relative'],
  family_accident: ['Accidente/enfermedad grave de familiar', 'Accident/serious illness of a relative'],
  moving_from_home: ['Mudanza', 'Moving home'],
  test: ['Examen', 'Exam'],
  public_duty: ['Deber público', 'Public duty'],
  business_trip: ['Viaje de trabajo', 'Business trip'],
  training: ['Formación', 'Training'],
  union: ['Horas sindicales', 'Union hours'],
  strike: ['Huelga', 'Strike'],
  unpaid_leave: ['Permiso sin sueldo', 'Unpaid leave'],
  company_absence: ['Permiso empresa', 'Leave granted by the company'],
  compensation_bank_holiday: ['Compensación trabajo en festivo', 'Compensation for work on a holiday'],
  local_bank_holiday: ['Festivo local', 'Local holiday'],
  covid19: ['COVID-19', 'COVID-19'],
  others: ['Otros justificantes', 'Other reasons'],
}

/**
 * Covers just three codes of absenceTypes, under the same keys. A code such as "wedding" has no
 * entry, so a reader needs the full label to fall back on.
 */
export const absenceShortNames: Codes = {
  family_admission: ['Hospit. de familiar', 'Relative in hosp.'],
  family_surgery: ['Intervención de familiar', "Relative's surgery"],
  family_accident: ['Accidente de familiar', "Relative's accident"],
}

export const sicknessLeaves: Codes = {
  common_sickness: ['Enfermedad común', 'Common illness'],
  accident_at_work: ['Accidente de trabajo', 'Accident at work'],
  accident_outside_work: ['Accidente no laboral', 'Accident outside work'],
  professional_sickness: ['Enfermedad profesional', 'Occupational illness'],
  maternity_leave: ['Baja por maternidad', 'Maternity leave'],
  paternity_leave: ['Baja por paternidad', 'Paternity leave'],
  high_risk_pregnancy: ['Riesgo durante el embarazo', 'High-risk pregnancy'],
}

export const sicknessEvents: Codes = {
  pb: ['Parte de baja', 'Start of leave'],
  pc: ['Parte de confirmación', 'Confirmation of leave'],
  pa: ['Parte de alta', 'End of leave'],
}

/**
 * Keys that look like whole numbers are listed in ascending order by JavaScript, wherever they are
 * written in the literal.
 */
export const dischargeCauses: Codes = {
  '1': ['Curación', 'Recovery'],
  '2': ['Mejoría que permite trabajar', 'Fit for work'],
  '3': ['Propuesta de incapacidad', 'Proposed for disability'],
  '4': ['Incomparecencia', 'Missed examination'],
}

export const relationships: Codes = {
  spouse: ['Cónyuge o pareja de hecho', 'Spouse or partner'],
  children: ['Hijo/a', 'Child'],
  father_mother: ['Padre/Madre', 'Parent'],
  sibling: ['Hermano/a', 'Sibling'],
  grandparent: ['Abuelo/a', 'Grandparent'],
  grandchild: ['Nieto/a', 'Grandchild'],
  father_mother_in_law: ['Suegro/a', 'Parent-in-law'],
  sibling_in_law: ['Cuñado/a', 'Sibling-in-law'],
  other: ['Otro parentesco', 'Other'],
}

/**
 * The label tells more than the code: travel_expense is a flight and displacement_expense a train.
 * The last two codes are also in invisibleExpenseTypes, but still have their labels here.
 */
export const expenseTypes: Codes = {
  meal_expense: ['Comida', 'Meal'],
  accomodation_expense: ['Alojamiento', 'Accommodation'],
  travel_expense: ['Avión', 'Flight'],
  displacement_expense: ['Tren', 'Train'],
  taxi_expense: ['Taxi', 'Taxi'],
  parking_expense: ['Aparcamiento', 'Parking'],
  highway_expense: ['Peaje', 'Toll'],
  fuel_expense: ['Combustible', 'Fuel'],
  office_supplies: ['Material de oficina', 'Office supplies'],
  other_expense: ['Otros gastos', 'Other expenses'],
  mileage_expense: ['Kilometraje', 'Mileage'],
  allowance_expense: ['Dieta', 'Allowance'],
}

/** Chosen by their own forms, never in the list of categories. */
export const invisibleExpenseTypes = new Set(['mileage_expense', 'allowance_expense'])

/**
 * The codes share no common ending: health_insurance lacks the "_check" of the others.
 */
export const flexPayments: Codes = {
  restaurant_check: ['Tarjeta restaurante', 'Restaurant card'],
  transport_check: ['Tarjeta transporte', 'Transport card'],
  nursery_check: ['Cheque guardería', 'Nursery voucher'],
  health_insurance: ['Seguro médico', 'Health insurance'],
}

export const allowances: Codes = {
  national: ['Dieta nacional', 'National allowance'],
  international: ['Dieta internacional', 'International allowance'],
}

/**
 * Lookups are case-sensitive: "pt-pt" is found, "pt-PT" isn't. Changing the language in
 * identityRouter checks only the form of the tag, so an account can hold a language that isn't
 * listed here.
 */
export const languages: Codes = {
  es: ['Español', 'Spanish'],
  en: ['Inglés', 'English'],
  fr: ['Francés', 'French'],
  it: ['Italiano', 'Italian'],
  'pt-pt': ['Portugués', 'Portuguese'],
  ca: ['Catalán', 'Catalan'],
  'es-MX': ['Español (México)', 'Spanish (Mexico)'],
  nl: ['Neerlandés', 'Dutch'],
  de: ['Alemán', 'German'],
}
