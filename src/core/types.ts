import type {
  Calendar,
  CompanySchedule,
  EmployeeShift,
  PolicyDefaults,
  Presence,
  ShiftSequence,
  VacationPolicy,
} from '@/quadrant/types'
import type { FlexPaymentIncidence, FlexPaymentProduct, FlexPaymentProvider } from './flexPaymentTypes'

export type * from './flexPaymentTypes'
export type * from './requestTypes'

/**
 * The backend's records as they arrive. Only fields that code reads are named; a record carries more,
 * and saving one keeps what it does not know.
 */

/** Any record of a resource. `_original` is the copy taken on receipt, from which the next update is diffed. */
export interface BackendRecord {
  _id?: string
  companies_id?: string
  _original?: BackendRecord
}

export type ModuleSwitches = Record<string, boolean | null | undefined>

/** Flags named by an absence code followed by "_hidden"; the backend writes true, 1 or "1". */
export type HiddenFlags = Record<string, boolean | number | string | undefined>

export interface DocumentEntry {
  type: string
  name: string
  hmac: string
  subject?: string
  sufix?: string
  date?: Date | string
  signed?: boolean
  /** "companies" for a document of the company's. */
  entity?: string
  holder_id?: string
  /** The date of a payslip, read; written by the app and never sent. */
  momentDate?: Date
}

/** One option of a policy kind, such as a mileage rate or an overtime type. */
export interface PolicyOption {
  _id: string
  name?: string
  code?: string
  description?: string
  amount?: number
  coin_code?: string
}

export interface RequestTypeSettings {
  autoapprove?: boolean
  /** Of a type of absence: it is taken by the hour only, by the day only, or without further details. */
  hide_days?: boolean
  hide_hours?: boolean
  hide_additional_info?: boolean
}

export interface Point {
  lat: number
  lon: number
}

/** A place of the company where its people clock. */
export interface GpsLocation {
  _id: string
  name?: string
  coords?: Partial<Point>
  /** Metres around the point within which a position counts as being there; without one, any distance. */
  radius?: number
}

export interface CompanyParametrization {
  color?: string
  clocking_only?: boolean
  hide_quorve_list?: boolean
  security_warning?: boolean
  show_docs_for_type?: boolean
  show_training_docs?: boolean
  show_custom_absence_types?: boolean
  show_change_manager_request?: boolean
  show_custom_vek?: boolean
  mobile_quadrant_backend?: boolean
  coin_code?: string
  expense_report?: boolean
  absences?: HiddenFlags
  absences_customization?: Record<string, RequestTypeSettings | undefined>
  requests_customization?: Record<string, RequestTypeSettings | undefined>
  overtimes?: PolicyOption[]
  mileages?: PolicyOption[]
  default_mileages_id?: string
  flex_payments?: FlexPaymentProduct[]
  custom_overtime?: boolean
  custom_overtime_text?: string
  custom_personal_matter?: boolean
  custom_personal_matter_text?: string
  gps_locations?: GpsLocation[]
  clocking_reasons?: { code: string }[]
  show_language_selector_app?: boolean
  /** Keyed by language code; without it every language is offered. */
  languages_to_show?: Record<string, unknown>
  /** Option lists and defaults of the policy kinds, read by the kind's name. */
  [key: string]: unknown
}

export interface Workplace extends PolicyDefaults {
  _id: string
  name?: string
  businessName?: string
  modules?: ModuleSwitches
  parametrization?: Record<string, unknown>
  absences_customization?: HiddenFlags
}

export interface Team {
  _id: string
  name?: string
  is_collective?: boolean
  show_who_is_in_for_involved?: boolean
  /** Its leaders. */
  last_related_employees_id?: string[]
  /** Its members. */
  last_involved_employees_id?: string[]
  /** Its members have no right of their own to the places of its projects. */
  exclude_involved?: boolean
}

export interface Project {
  _id?: string
  accountProject: string
  description: string
  teams?: string[] | null
  gps_locations?: string[] | null
}

/** Who may be given a task. A meta role is one relative to the person whom the task is about. */
export interface FunctionalRole {
  _id: string
  name: string
  meta_role?: 'all_company' | 'employee' | 'team_leader' | 'team_mate'
}

export interface Company extends BackendRecord, PolicyDefaults {
  _id: string
  name?: string
  country?: string
  /** By default Madrid's. */
  timezone?: string
  related_companies_id?: string[]
  fake?: boolean | number
  hide_company_tab?: boolean
  /** Who has clocked out or filed a request is asked now and then to rate the app. */
  app_rate?: boolean
  vantrel_enabled?: boolean
  modules?: ModuleSwitches
  teams?: Team[]
  /** The teams decide who approves and who is informed; nobody picks them by hand. */
  teams_enabled?: boolean
  functional_roles?: FunctionalRole[]
  workplaces?: Workplace[]
  projects?: Project[]
  documents?: DocumentEntry[]
  calendars?: Calendar[]
  schedules?: CompanySchedule[]
  vacation_contract_data?: VacationPolicy[]
  parametrization: CompanyParametrization
}

export interface AbsenceSummary {
  _id?: string
  related_employees_id?: string | string[]
  escalated_employees_id?: string | string[]
  involved_employees_id?: string | string[]
  [key: string]: unknown
}

export interface ContractData {
  /** The id of the workplace; spelled so by the backend. */
  workerplace?: string
  freeDays?: string[]
  /** The ids of the policy options that the contract names, by kind. */
  [key: string]: unknown
}

/** A relative of an employee. Whoever has a `deleteDate` stays in the record and no longer shows. */
export interface Holder {
  _id: string
  firstName?: string
  lastName?: string
  lastName2?: string
  nationalId?: string
  birthdayDate?: Date | string
  /** A code of the relationship types. */
  relationShip?: string
  disability?: 'none' | 'between_33_and_65' | 'more_than_65'
  disabilityAuthorizedHelp?: boolean
  livesOnlyWithEmployee?: boolean
  deleteDate?: Date | string
}

/** Something done during a clocking. */
export interface ClockingTask {
  _id: string
  desc: string
}

export interface LastClocking {
  date?: Date | string
  location_match?: { _id?: string; name?: string }
}

export interface Employee extends BackendRecord {
  _id: string
  email?: string
  corporate_email?: string
  firstName?: string
  lastName?: string
  lastName2?: string
  gender?: 'man' | 'woman' | 'none'
  nationality?: CodeRow
  birthdayDate?: Date | string | null
  nationalId?: string
  nifIsNotSpanish?: boolean
  /** In Spain twelve digits, stored without the slashes that are shown between them. */
  socialSecurityNumber?: string
  bankAccount?: string
  phone?: string
  corporate_phone?: string
  address?: { street?: string; city?: string; zipCode?: string; state?: CodeRow }
  emergency_contact_name?: string
  emergency_contact_phone?: string
  /** Markup, written by the company. */
  observations?: string
  /** By which he clocks at a kiosk. */
  pin?: string
  ceaseDate?: Date | string | null
  deleteDate?: Date | string | null
  is_rrhh?: boolean
  modules?: ModuleSwitches
  autoapprove?: { name: string; enabled?: boolean }[]
  overtimes?: string[]
  absences_customization?: HiddenFlags
  contract_data?: ContractData
  shifts?: EmployeeShift[]
  sequences?: ShiftSequence[]
  documents?: DocumentEntry[]
  absences?: AbsenceSummary[]
  /** The short forms of his clockings. */
  presences?: Presence[]
  /** When and where he has clocked last. */
  clocking?: { last_clock_in?: LastClocking; last_clock_out?: LastClocking }
  /** Who was informed of the last request; a single id may stand alone. */
  last_involved_employees_id?: string | string[]
  /** What he has told for his income tax. */
  fiscal?: { irpf?: unknown }
  holders?: Holder[]
  incidences?: FlexPaymentIncidence[]
  /** The products offered to him, where they are not those of the workplace or all of them. */
  flex_payments?: string | string[]
  /** What an administrator of people may not do after all. */
  prohibitions?: { clocking?: boolean }
  last_tasks?: ClockingTask[]
  /** Days without a clocking are proposed to him, where the company leaves that to each employee. */
  create_virtual_clocking?: boolean
  /** The address of the picture to show; written by the session load. */
  profile_picture?: string
}

export type CompanyRole = 'employee' | 'company' | 'admin'

export interface WhoAmI {
  language?: string
  companies_id?: string
  company?: { _id: string; related_companies_id?: string | string[] }
  employees_id?: string
  all_employees_id?: string[]
  companiesAuthz?: { _id: string; name?: string; role: CompanyRole }[]
  /** The hierarchy seen from this identity; only the team queries look inside. */
  team_map?: Record<string, unknown>
  no_update_gdpr?: boolean
  gdpr?: { companies_id: string; checksum: string }[]
  gdpr_message?: GdprMessage
  registered_login?: { new_login?: boolean; tittle?: string; body?: string }
}

export interface GdprMessage {
  _id?: string
  version?: number | string
  title: string
  body: string
}

export interface CodeRow {
  code: string
  name: string
  shortName?: string
  fake?: boolean
  invisible?: boolean
  /** Of a currency, such as "€". */
  symbol?: string
}

export interface FileType {
  group: string
  type: string
  label?: string
  /** Whoever uploads such a document also describes it. */
  additional_fields?: boolean
}

/** The course of a kind of request. */
export interface ProcessDefinition {
  name: string
  end_states?: string[]
  /** What the history calls each action. */
  action_labels?: { name: string; label: string }[]
}

export interface MasterTables {
  file_types: FileType[]
  process_definitions: ProcessDefinition[]
  absence_types_codes: CodeRow[]
  province_codes: CodeRow[]
  country_codes: CodeRow[]
  countries: CodeRow[]
  relationship_codes: CodeRow[]
  coin_codes: CodeRow[]
  expense_codes: CodeRow[]
  flex_payment_codes: CodeRow[]
  public_calendars: Calendar[]
  flex_payment_providers: FlexPaymentProvider[]
  sickness_leave_codes: CodeRow[]
  allowance_codes: CodeRow[]
  sickness_event_codes: CodeRow[]
  /** The causes of a discharge, for companies that pass their reports on. */
  sickness_leave_fit_type?: CodeRow[]
  nationality_codes: CodeRow[]
  languages: CodeRow[]
}

/** The read-documents map: the employee's `_id`, and per document key when it was read. */
export interface ReadDocumentsMap {
  _id?: string
  [documentKey: string]: { read_date?: Date | string } | string | undefined
}

export type InboxMode = 'mine' | 'theirs' | 'all'

export interface InboxFilter {
  status: Record<'pending' | 'done' | 'canceled', boolean>
  type: Record<string, boolean>
  people: {
    owner_employees_id?: string[]
    related_employees_id?: string[]
    involved_employees_id?: string[]
    escalated_employees_id?: string[]
  }
}
