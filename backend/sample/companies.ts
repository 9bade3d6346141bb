/*
 * Describes the sample companies by hand and turns one description into the record that is stored.
 * The description holds only what differs between the companies; companyRecord adds the shared
 * modules, settings and working time, and takes teams and their people from the roster. Ids are
 * derived from names, so employees, teams and workplaces can refer to each other without a lookup,
 * as long as both sides use the same name. Renaming a workplace or a team key therefore changes
 * its id.
 */
import { madrid } from '../clock.ts'
import { idOf } from '../ids.ts'
import type { StoredRecord } from '../store.ts'
import { functionalRoles } from '../tasks/functionalRoles.ts'
import { companyId, employeeId, settingId, teamId, workplaceId } from './ids.ts'
import { commonParametrization, gpsLocations } from './parametrization.ts'
import { emailOf, roster, teams, type CompanyKey } from './roster.ts'
import { companyCalendarId, companyCalendars, schedules, vacationPolicies } from './workingTime.ts'

/**
 * What has to be written down for a company. An optional part that is left out gets its
 * replacement in companyRecord or stays undefined in the record.
 */
interface CompanySample {
  name: string
  related?: CompanyKey[]
  /**
   * The order counts: employeeRecord puts production and quality in the first place and everybody
   * else in the last. With a single place both are the same.
   */
  workplaces: string[]
  projects?: boolean
  /**
   * Replaces the full set instead of adding to it, so { clocking: true } leaves a company with
   * clocking alone.
   */
  modules?: Record<string, boolean>
  /**
   * Laid over the common settings key by key, without merging inside a key. An empty gps_locations
   * thus removes the shared locations for that company.
   */
  parametrization: Record<string, unknown>
  /** Passes each sick-leave report on to the social security. */
  vantrel_enabled?: boolean
  /**
   * The file name also goes into the hmac together with the company's key, so two documents of one
   * company need different names.
   */
  documents?: [type: string, name: string, subject?: string][]
}

export const companies: Record<CompanyKey, CompanySample> = {
  miravalle: {
    name: 'Alimentación Miravalle, S.A.',
    related: ['logistica'],
    workplaces: ['Fábrica de Getafe', 'Oficina central'],
    projects: true,
    parametrization: {
      color: '#00695C',
      security_warning: true,
      show_training_docs: true,
      show_docs_for_type: true,
      show_change_manager_request: true,
      show_custom_vek: true,
      show_who_is_in_for_involved: true,
      qr_enabled: true,
      show_pkpass: true,
      use_tasks_after_clocking: true,
    },
    documents: [
      ['logo', 'logo.png'],
      ['welcome_guide', 'guia_de_acogida.pdf', 'Primeros días'],
      ['company_policy', 'teletrabajo.pdf', 'Política de teletrabajo'],
      ['company_policy', 'codigo_etico.pdf', 'Código ético'],
      ['collective_agreement', 'convenio.pdf', 'Convenio colectivo de industrias de la alimentación'],
      ['policy_to_sign', 'proteccion_de_datos.pdf', 'Protección de datos'],
    ],
  },
  logistica: {
    name: 'Miravalle Servicios Logísticos, S.L.',
    related: ['miravalle'],
    workplaces: ['Almacén de Coslada'],
    projects: true,
    parametrization: {
      show_new_mobile_requests: true,
      show_custom_vek: true,
      mobile_quadrant_backend: true,
      custom_profile_shifts: true,
      show_measured_worked_hours: true,
      reconcile_clocking_schedule: true,
      show_effective_time_clocking: true,
    },
    documents: [['company_policy', 'seguridad_en_muelle.pdf', 'Seguridad en el muelle de carga']],
  },
  aldebaran: {
    name: 'Panadería Aldebarán',
    workplaces: ['Obrador'],
    modules: { clocking: true },
    parametrization: { color: '#FFD54F', clocking_only: true, gps_locations: [] },
  },
  belmonte: {
    name: 'Talleres Belmonte, S.L.',
    workplaces: ['Taller'],
    parametrization: {
      color: '#B23A2E',
      custom_overtime: true,
      custom_overtime_text: 'Horas de guardia',
      gps_locations: [],
    },
    vantrel_enabled: true,
  },
}

/**
 * The inner lists are only groups for the reader; they are flattened into one object that maps
 * each module name to true. Companies without modules of their own share this object.
 */
const allModules = Object.fromEntries(
  [
    ...[
      'clocking',
      'payroll',
      'vacation',
      'absence',
      'sickness',
      'overtime',
      'remoting',
      'expense',
      'mileage',
    ],
    ...['allowance', 'flex_payment', 'time_sheet', 'time_report', 'signature', 'certified_delivery'],
    ...['account_change', 'shift_swap', 'personal_matter', 'question_and_answer', 'suggestion', 'surveys'],
    ...['change_manager', 'custom_vek', 'human_tasks'],
  ].map((name) => [name, true]),
)

/**
 * Builds the stored record of one company. The moment given as now moves the dates along: in 2025
 * the documents are dated 2024-10-01. The default contract is the first vacation policy, so that
 * list must not be empty and its order matters.
 */
export function companyRecord(key: CompanyKey, now: Date): StoredRecord {
  const {
    name,
    related,
    workplaces,
    projects,
    modules,
    parametrization,
    vantrel_enabled,
    documents = [],
  } = companies[key]
  return {
    _id: companyId(key),
    name,
    country: 'ES',
    timezone: 'Europe/Madrid',
    related_companies_id: related?.map(companyId),
    vantrel_enabled,
    modules: modules ?? allModules,
    teams: teamRecords(key),
    functional_roles: functionalRoles(key),
    workplaces: workplaces.map((place) => ({
      _id: workplaceId(key, place),
      name: place,
      businessName: place,
      tz: 'Europe/Madrid',
      parametrization: {},
    })),
    projects: projects
      ? projectRecords(key).map((one) => ({ _id: settingId(`project:${one.accountProject}`), ...one }))
      : [],
    documents: documents.map(([type, file, subject]) => ({
      type,
      name: file,
      subject,
      entity: 'companies',
      hmac: idOf(`file:${key}:${file}`),
      date: madrid(`${now.getUTCFullYear() - 1}-10-01`),
    })),
    schedules: schedules(now),
    calendars: companyCalendars(now),
    vacation_contract_data: vacationPolicies,
    default_calendar_id: companyCalendarId,
    default_contract_id: vacationPolicies[0]._id,
    default_schedule_id: settingId('schedule:oficina'),
    shifts: [],
    deleted_shifts: [],
    parametrization: { ...commonParametrization(now), ...parametrization },
  }
}

/**
 * Turns the teams of a company into records. The leader's address comes from emailOf and must lead
 * to the same employee id as in the roster. The people are those whose company and team key both
 * match, since two companies may use the same team key; whether somebody has left is not looked
 * at.
 */
function teamRecords(company: CompanyKey): Record<string, unknown>[] {
  return Object.entries(teams[company]).map(([team, { name, leader }]) => ({
    _id: teamId(company, team),
    name,
    is_collective: false,
    show_who_is_in_for_involved: true,
    last_related_employees_id: [employeeId(company, emailOf(company, leader))],
    last_involved_employees_id: roster
      .filter((member) => member.company === company && member.team === team)
      .map(({ email }) => employeeId(company, email)),
  }))
}

/** One open to everybody, one of a team, one of a place. */
function projectRecords(company: CompanyKey) {
  // Skips the first team and takes the second in the order in which the teams are written. A
  // company with projects set therefore needs at least two teams.
  const [team] = Object.keys(teams[company]).slice(1)
  // The ids are added by companyRecord from accountProject, so these codes must differ from each
  // other. The place is the third shared location, the warehouse in Coslada.
  return [
    { accountProject: 'GEN-001', description: 'General', accountNumber: '6400001' },
    {
      accountProject: 'LIN-204',
      description: 'Línea nueva',
      accountNumber: '6400204',
      teams: [teamId(company, team)],
    },
    {
      accountProject: 'INV-017',
      description: 'Inventario anual de almacén y materias primas',
      accountNumber: '6400017',
      gps_locations: [gpsLocations[2]._id],
    },
  ]
}
