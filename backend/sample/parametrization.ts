/*
 * Holds the settings that the sample companies have in common, and the places where people clock
 * in. companyRecord lays a company's own settings over these, so a key here is a default that a
 * company can replace as a whole. Many entries carry an id made from a short name, and employees,
 * benefits and projects refer to them by making the same id again. Such a short name can therefore
 * only be changed in both places at once.
 */
import { madrid } from '../clock.ts'
import { yearsOf } from '../masterData/publicCalendars.ts'
import { settingId } from './ids.ts'

/**
 * Used by position, so new places belong at the end. Clockings take the first for production,
 * quality and the bakery, the second for other teams and the third for the logistics company; the
 * warehouse project also takes the third.
 */
export const gpsLocations = [
  {
    _id: settingId('gps:fabrica'),
    name: 'Fábrica de Getafe',
    coords: { lat: 40.3083, lon: -3.7327 },
    radius: 300,
  },
  {
    _id: settingId('gps:oficina'),
    name: 'Oficina central, Madrid',
    coords: { lat: 40.4256, lon: -3.6907 },
    radius: 150,
  },
  {
    _id: settingId('gps:almacen'),
    name: 'Almacén de Coslada',
    coords: { lat: 40.4238, lon: -3.5613 },
    radius: 400,
  },
]

/** Switches and option lists that the sample companies share; each company adds its own. */
export function commonParametrization(now: Date): Record<string, unknown> {
  // The first of January of last year. The products must have started before the benefits that use
  // them: in 2025 they start on 2024-01-01, and the benefits in families.ts on 2024-09-01.
  const january = madrid(`${now.getUTCFullYear() - 1}-01-01`)
  // Made anew for each call because of the dates, except for gpsLocations, which is the same list
  // in each result. The default ids must name an entry of their own list, as 'mileage:general'
  // does.
  return {
    absences: { strike_hidden: 1, covid19_hidden: 1 },
    absences_customization: { training: { autoapprove: true } },
    requests_customization: {},
    languages_to_show: Object.fromEntries(
      ['es', 'en', 'ca', 'fr', 'pt-pt', 'it', 'de', 'nl', 'es-MX'].map((code) => [code, true]),
    ),
    show_language_selector_app: true,
    ai_tickets: true,
    amount_per_km: 0.26,
    coin_code: 'EUR',
    mileages: [
      { _id: settingId('mileage:general'), name: 'General', amount: 0.26 },
      { _id: settingId('mileage:comercial'), name: 'Red comercial', amount: 0.31 },
    ],
    default_mileages_id: settingId('mileage:general'),
    locations: [
      allowance('nacional', 'Territorio nacional', 18.5, 62),
      allowance('europa', 'Europa', 32, 115),
      allowance('resto', 'Resto del mundo', 41.75, 148.5),
    ],
    overtimes: [
      { _id: settingId('overtime:pagada'), code: 'paid', description: 'Horas pagadas' },
      { _id: settingId('overtime:descanso'), code: 'rest', description: 'Compensadas con descanso' },
    ],
    flex_payments: [
      product('restaurant_check', 'Tarjeta restaurante', 50, 220, january),
      product('transport_check', 'Tarjeta transporte', 20, 136, january),
      { ...product('nursery_check', 'Cheque guardería', 50, 450, january), provider_code: 'nidos' },
      { ...product('health_insurance', 'Seguro médico', 41.67, 41.67, january), period: 12 },
    ],
    gps_locations: gpsLocations,
    positions: [{ _id: settingId('position:recuento'), name: 'Recuento' }],
    show_schedule_position: true,
    skills: [
      {
        name: 'Almacén',
        values: [
          { _id: settingId('skill:carretilla'), name: 'Carretilla' },
          { _id: settingId('skill:lectores'), name: 'Lectores de códigos' },
        ],
      },
    ],
    show_schedule_skills: true,
    create_virtual_clocking_employee: true,
    clocking_reasons: ['regular_schedule', 'on_call', 'international_clocking', 'special_work'].map(
      (code) => ({
        code,
      }),
    ),
    modify_blocking_days: 30,
    modify_blocking_days_team_leader: 60,
    modify_blocking_days_admin: 365,
    personal_matters: [
      {
        _id: settingId('personal:general'),
        name: 'General',
        fractionable: true,
        years: yearsOf(now, []).map(({ year }) => ({
          year: madrid(`${year}-01-01`),
          personal_matters: [{ hours: 16 }],
        })),
      },
    ],
    default_personal_matters_id: settingId('personal:general'),
    // The yearly stocktaking needs everybody.
    vacation_blocking: [{ from: '06-24', to: '06-30', code: 'calveno_blocking' }],
    itinerant_policy: [
      { _id: settingId('itinerant:no'), name: 'Puesto fijo', enabled: false },
      { _id: settingId('itinerant:si'), name: 'Itinerante', enabled: true },
    ],
    default_itinerant_policy_id: settingId('itinerant:no'),
    blocking_clocking: [],
    clocking_device_policy: [],
    approval_policy: [],
    rules_cfg: [],
  }
}

/**
 * The two amounts are in the order lunch, then overnight: 18.5 and 62 within the country.
 */
function allowance(code: string, description: string, amount_lunch: number, amount_overnight: number) {
  return { _id: settingId(`allowance:${code}`), code, description, amount_lunch, amount_overnight }
}

/**
 * Describes a benefit that can be taken in place of salary. The amounts in families.ts lie within
 * these limits, as 120 and 150 do between 50 and 220. Equal limits leave a single amount, which is
 * how the health insurance is fixed at 41.67.
 */
function product(code: string, name: string, min_amount: number, max_amount: number, startDate: string) {
  // A product that differs is spread into a new object with its own value behind it, as the health
  // insurance does to replace the period of 1 by 12.
  return {
    _id: settingId(`flex:${code}`),
    code,
    name,
    min_amount,
    max_amount,
    startDate,
    period: 1,
    blackout_day: 5,
    instant_application: false,
  }
}
