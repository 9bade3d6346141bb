/*
 * Runs the same checks in three time zones, to show that a stored day stays that day wherever it
 * is read, while a moment follows the local clock. Dates pass through documents, requests,
 * absences, tasks and flexible payments, and finally through a whole year's balance built from the
 * sample backend. Zone and clock are set before the tests of each zone and put back after them,
 * because both are shared by the whole process.
 */
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import { withSummaries } from '../backend/companyRules'
import { publicCalendars } from '../backend/masterData/publicCalendars'
import { summarise } from '../backend/requests/summaries'
import { sampleState } from '../backend/sample/sampleState'
import { absencePeriod } from './clocking/team/whoIsInRules'
import { ownAccount } from './clocking/balance/ownAccount'
import { inferTypes } from './core/dates'
import { documentTexts } from './core/documentNames'
import { updateCompany, updateEmployee } from './core/session'
import type { Company, Employee, MasterTables, Request } from './core/types'
import { offeredProducts } from './flexPayment/CurrentFlexPayments'
import { nextFlexPaymentStartDate } from './flexPayment/nextFlexPaymentStartDate'
import { periodOf } from './requests/inbox/period'
import { setCodeLists } from './shell/session/masterTables'
import { dueDateText } from './tasks/taskDates'

// Vitest lifts this above the imports, so modules that import the theme get the mock from the
// start.
vi.mock('./core/theme')

/** 1 May 2026 as people in Madrid and the newer forms store it. */
const stored = ['2026-04-30T22:00:00Z', '2026-05-01T00:00:00Z'].map((text) => new Date(text))

const noTables = { process_definitions: [], province_codes: [], country_codes: [], relationship_codes: [] }

const usualZone = process.env.TZ
const now = new Date('2026-06-12T17:00:00Z')

// The first stored form, 22:00 in Greenwich on 30 April, is midnight of 1 May in Madrid but 23:00
// of the day before on the Canaries. In Mexico City both forms fall on 30 April by the local
// clock, so plain local reading would fail there.
describe.each(['Europe/Madrid', 'Atlantic/Canary', 'America/Mexico_City'])('in %s', (zone) => {
  beforeAll(() => {
    process.env.TZ = zone
    // Only Date is faked; timers stay real, so asynchronous code still runs on.
    vi.useFakeTimers({ now, toFake: ['Date'] })
  })
  afterAll(() => {
    process.env.TZ = usualZone
    vi.useRealTimers()
  })

  test.each(stored)('a day stored elsewhere (%#) reads the same everywhere', (day) => {
    const payslip = { type: 'payroll', name: 'p.pdf', hmac: '', date: day }
    const monthly = { payroll: { name: () => 'Nómina', dateFormat: () => 'YYYY-MM' } }
    const vacation: Request = { type: 'vacation', startDate: day, endDate: day }
    // Twelve months from 1 May 2026 lead to 1 May 2027, the first start after the fixed "now" in
    // June.
    const product = { startDate: day, period: 12 }
    const incidence = { type: 'flex_payment', subtype_id: 'p', start: day, end: day }
    // The incidence begins at local midnight of 1 May. Asked a minute before, the product is still
    // active; a minute after, it no longer is.
    const offers = (at: Date) =>
      offeredProducts(
        { _id: 'me', incidences: [incidence] } as unknown as Employee,
        { parametrization: { flex_payments: [{ _id: 'p' }] } } as unknown as Company,
        [],
        at,
      )?.[0].active

    expect([
      documentTexts(payslip, undefined).date,
      documentTexts(payslip, undefined, monthly).date,
      periodOf(vacation),
      absencePeriod({ request_type: 'vacation', startDate: day, endDate: day }),
      dueDateText({ due_date: day }, 'es'),
      nextFlexPaymentStartDate(product, {}, now).toDateString(),
      offers(new Date(2026, 3, 30, 23, 59)),
      offers(new Date(2026, 4, 1, 0, 1)),
    ]).toEqual([
      '01/05/2026',
      '2026-05',
      '01/05/2026 - 01/05/2026',
      '01/05/2026-01/05/2026',
      '01 may',
      'Sat May 01 2027',
      true,
      undefined,
    ])
  })

  test('a clocking shows on the day of its moment', () => {
    const startDate = stored[0]
    const shown = periodOf({ type: 'clocking', startDate })
    // A clocking is a moment and not a bare day, so here the zones must differ: only in Madrid has
    // 1 May begun.
    expect(shown).toBe(zone === 'Europe/Madrid' ? '01/05/2026' : '30/04/2026')
  })

  test('the balance of the year is the same, holidays, leave and early shifts included', async () => {
    const { store } = sampleState(() => now)
    // Works on a clone, so that turning texts into dates can't touch the store's own records.
    const read = <Value>(value: unknown) => inferTypes(structuredClone(value)) as Value
    const ana = store.list('employees').find(({ email }) => email === 'ana.ruiz@miravalle.example')!
    updateCompany(read<Company>(store.find('companies', ana.companies_id)))
    updateEmployee(read<Employee>(withSummaries(ana, summarise(store))))
    // The code lists arrive with their dates as texts.
    setCodeLists({ ...noTables, public_calendars: publicCalendars(now) } as unknown as MasterTables)
    // The year starts at local midnight, a different moment in each zone, yet the counts below
    // must not change.
    const dates = { $gte: new Date(2026, 0, 1), $lte: now }
    const account = await ownAccount({ dates, group_by: { time: 'year' } })
    const { festive_count, vacations_count, sickness_count, measured_overtime_hours } = account!
    expect([festive_count, vacations_count, sickness_count]).toEqual([5, 10, 5])
    // That is 25 hours and 25 minutes; as a fraction of hours it has no exact value, hence the
    // approximate match.
    expect(measured_overtime_hours).toBeCloseTo(25 + 25 / 60)
  })
})
