/*
 * Turns short request descriptions into the full records that the store keeps. samples lists
 * hand-written cases with dates relative to now; requestRecords joins them with the past and paper
 * requests, looks up each owner, and fills in ids, approvers, defaults and a first history entry.
 * The position of a request in the joined list decides its id and its creation time, so the order
 * of the lists and of their entries matters. What a description gives in more is laid over the
 * defaults last.
 */
import { dayFrom, madrid, workingDay } from '../clock.ts'
import { idOf } from '../ids.ts'
import type { StoredRecord } from '../store.ts'
import { approversOf, memberByEmail } from './approvers.ts'
import { companyId, employeeId, settingId } from './ids.ts'
import { paperRequests } from './papers.ts'
import { pastRequests } from './pastRequests.ts'
import type { RequestSample } from './requestSample.ts'

/**
 * These three recur as owners, so their addresses are written once. An owner has to match an
 * address of the roster exactly, because company and approvers are looked up by it.
 */
const ana = 'ana.ruiz@miravalle.example'
const hugo = 'hugo.santos@miravalle.example'
const marta = 'marta.ibanez@miravalle.example'

/** Requests of every kind around today. To add one, add an entry. */
function samples(now: Date): RequestSample[] {
  // Counts are relative to now: negative ones lie in the past and positive ones ahead. Going
  // through workingDay and madrid keeps every sample current whenever the backend starts, where a
  // fixed date would grow old.
  const day = (count: number) => madrid(workingDay(now, count))
  // The same day as day(count), with a clock time in the form '07:00'.
  const at = (count: number, time: string) => madrid(workingDay(now, count), time)
  // A span with both ends given as counts from now, so days(1, 1) is a single day and days(-1, 3)
  // is already running. The first count must not be greater than the second, as nothing here puts
  // them in order.
  const days = (from: number, to: number) => ({ startDate: day(from), endDate: day(to) })
  // Part of one day: start and end share the same count, so a span past midnight cannot be written
  // this way. There is no endDate in the result, which is what sets these entries apart from those
  // made with days.
  const hours = (count: number, from: string, to: string) => ({
    startDate: day(count),
    startTime: at(count, from),
    endTime: at(count, to),
  })
  // One shift that waits for its owner's confirmation. It is handed straight to map over the
  // counts 5 and 6; map also passes the position, which is ignored because only one parameter is
  // taken. The location uses the same key, 'gps:almacen', as the shifts in shifts.ts.
  const plannedShift = (count: number) => ({
    schedule: {
      name: 'Refuerzo de inventario',
      day: { name: 'Mañana', start: at(count, '07:00'), end: at(count, '15:00') },
      location: settingId('gps:almacen'),
    },
    confirmation_status: 'pending',
  })
  // Only for miravalle; owners from belmonte or logistica are written with their whole address.
  const person = (login: string) => `${login}@miravalle.example`
  // An entry without a status becomes pending, and one without data gets an empty object. A new
  // entry moves the index of all that follow it, the past and paper requests included, and with it
  // their ids and creation times; added at the end, it leaves the other samples as they are.
  // Amounts are literals and nothing recalculates them, so change them together with their parts:
  // the hotel ticket is 262.5 + 26.25 + 20 + 4 = 312.75, the meal 44 + 4.4 = 48.4, and the
  // allowance two nights at 62, which is 124.
  return [
    { owner: ana, type: 'vacation', data: { ...days(15, 19), description: 'Viaje a Asturias' } },
    { owner: ana, type: 'vacation', status: 'done', data: days(-40, -31) },
    { owner: ana, type: 'vacation', status: 'rejected', data: days(4, 5) },
    {
      owner: ana,
      type: 'absence',
      data: {
        absence_type: 'family_admission',
        ...days(2, 3),
        relationship: { code: 'father_mother', name: 'Padre/Madre' },
      },
    },
    {
      owner: ana,
      type: 'absence',
      status: 'done',
      data: { absence_type: 'personal_matter', ...hours(-6, '10:00', '12:00') },
    },
    {
      owner: ana,
      type: 'sickness',
      status: 'done',
      data: { sickness_type: { code: 'common_sickness', name: 'Enfermedad común' }, ...days(-25, -23) },
    },
    {
      owner: ana,
      type: 'overtime',
      data: { ...hours(-2, '15:00', '17:00'), description: 'Auditoría de calidad' },
    },
    {
      owner: ana,
      type: 'overtime',
      status: 'done',
      data: { startDate: day(-12) },
      more: { extra_hours_detail: { day_hours: 1.5, night_hours: 0, day_festive: 0, night_festive: 0 } },
    },
    { owner: ana, type: 'remoting', status: 'done', data: days(1, 1), more: { remotingType: 'days' } },
    {
      owner: ana,
      type: 'expense',
      subtype: 'ticket',
      data: {
        startDate: day(-3),
        amount: 48.4,
        currency: 'EUR',
        expense_type: 'meal_expense',
        merchant: 'Mesón El Cruce',
        tax_lines: [{ tax_rate: 10, tax_base: 44, tax_amount: 4.4 }],
      },
      more: { documents: [file('expense_ticket', 'tique_meson.png', day(-3))] },
    },
    {
      owner: ana,
      type: 'expense',
      subtype: 'mileage',
      status: 'done',
      data: {
        startDate: day(-9),
        mileage: 86.5,
        amount_per_km: 0.26,
        amount: 22.49,
        currency: 'EUR',
        expense_type: 'mileage_expense',
      },
    },
    {
      owner: ana,
      type: 'expense',
      subtype: 'allowance',
      data: {
        startDate: day(-9),
        num_days: 2,
        location: {
          _id: settingId('allowance:nacional'),
          code: 'nacional',
          description: 'Territorio nacional',
          amount_lunch: 18.5,
          amount_overnight: 62,
        },
        is_overnight: true,
        overnight: false,
        amount: 124,
        currency: 'EUR',
        expense_type: 'allowance_expense',
      },
    },
    {
      owner: ana,
      type: 'flex_payment',
      subtype: 'restaurant_check',
      status: 'done',
      data: { startDate: day(-20), amount: 120 },
      more: { subtype_id: settingId('flex:restaurant_check') },
    },
    {
      owner: ana,
      type: 'flex_payment',
      subtype: 'health_insurance',
      data: { startDate: day(30) },
      more: { subtype_id: settingId('flex:health_insurance') },
    },
    {
      owner: ana,
      type: 'signature',
      data: { startDate: day(-1) },
      more: {
        documents: [file('policy_to_sign', 'proteccion_de_datos.pdf', day(-1), 'Protección de datos')],
      },
    },
    {
      owner: ana,
      type: 'signature',
      data: { startDate: day(-4) },
      more: {
        documents: [
          {
            ...file('signed_document', 'anexo_firmado.pdf', day(-4), 'Anexo de contrato'),
            signed: true,
            file_length: 48_000,
          },
        ],
      },
    },
    {
      owner: ana,
      type: 'certified_delivery',
      data: {
        startDate: day(-2),
        subject: 'Actualización del convenio',
        body: '<p>Se adjunta el <b>nuevo convenio</b>, en vigor desde este mes.</p>',
      },
      more: { documents: [file('attachments', 'convenio_actualizado.pdf', day(-2))] },
    },
    {
      owner: ana,
      type: 'account_change',
      status: 'done',
      data: {
        startDate: day(-60),
        old_account: 'ES7921000813610123456789',
        new_account: 'ES9121000418450200051332',
      },
    },
    {
      owner: ana,
      type: 'time_report',
      data: { ...hours(-1, '16:00', '18:00'), time_report_project: 'GEN-001' },
    },
    {
      owner: ana,
      type: 'question_and_answer',
      data: { startDate: day(-5), question: '¿Cuándo se abre el plazo de la tarjeta de transporte?' },
    },
    {
      owner: hugo,
      type: 'suggestion',
      data: {
        startDate: day(-8),
        title: 'Taquillas',
        description: 'Faltan taquillas en el vestuario de la línea 2.',
      },
    },
    {
      owner: ana,
      type: 'time_sheet',
      data: { startDate: day(-7), description: 'Horas de la auditoría externa' },
      more: { documents: [file('time_sheet_report', 'parte_firmado.png', day(-7))] },
    },
    {
      owner: ana,
      type: 'remoting',
      status: 'canceled',
      data: days(-4, -4),
      more: { remotingType: 'days' },
    },
    {
      owner: ana,
      type: 'shift_confirmation',
      data: { startDate: day(5), confirmation_data: [5, 6].map(plannedShift) },
    },
    {
      owner: ana,
      type: 'change_manager',
      status: 'rejected',
      data: { startDate: day(-30) },
      more: { manager_email: marta },
    },
    { owner: hugo, type: 'vacation', data: days(6, 10) },
    {
      owner: hugo,
      type: 'custom_vek',
      data: { ...days(1, 2), description: 'Visita a proveedor en Zaragoza' },
    },
    {
      owner: hugo,
      type: 'remoting',
      status: 'cancel_pending',
      data: hours(3, '08:00', '12:00'),
      more: { remotingType: 'hours' },
    },
    { owner: marta, type: 'vacation', data: days(20, 24) },
    {
      owner: marta,
      type: 'expense',
      subtype: 'ticket',
      data: {
        startDate: day(-1),
        amount: 312.75,
        currency: 'EUR',
        expense_type: 'accomodation_expense',
        merchant: 'Hotel Plaza de la Constitución y Jardines',
        tax_lines: [
          { tax_rate: 10, tax_base: 262.5, tax_amount: 26.25 },
          { tax_rate: 20, tax_base: 20, tax_amount: 4 },
        ],
      },
    },
    { owner: person('maria.fernandez'), type: 'vacation', data: days(8, 17) },
    {
      owner: person('maria.fernandez'),
      type: 'flex_payment',
      subtype: 'nursery_check',
      data: {
        startDate: day(15),
        holders: [
          { _id: settingId('holder:maria.fernandez:Bruno'), amount: 280, kindergarten_code: 'nidos-01' },
        ],
      },
      more: { subtype_id: settingId('flex:nursery_check') },
    },
    { owner: person('maria.fernandez'), type: 'overtime', data: hours(-1, '15:00', '18:00') },
    {
      owner: person('francisco.gutierrez'),
      type: 'absence',
      data: { absence_type: 'moving_from_home', ...days(1, 1) },
    },
    { owner: person('lucia.vidal'), type: 'vacation', status: 'done', data: days(-1, 3) },
    {
      owner: person('omar.benali'),
      type: 'sickness',
      data: {
        sickness_type: { code: 'accident_at_work', name: 'Accidente de trabajo' },
        startDate: day(-2),
        endDate: null,
      },
      more: {
        documents: [
          { ...file('sickness_report', 'parte_baja.png', day(-2)), status: 'validated' },
          file('sickness_report', 'parte_confirmacion.png', day(-1)),
        ],
      },
    },
    { owner: person('julia.campos'), type: 'sickness', data: days(-1, 1) },
    {
      owner: 'amadou.diallo@belmonte.example',
      type: 'sickness',
      data: {
        sickness_type: 'accident_at_work',
        accident_date: day(-3),
        event_type: 'pb',
        ...days(-2, 5),
        collegiate_number: '2828990001',
        hospital_province: '28',
      },
      more: { vantrel: true, documents: [file('sickness_report', 'parte_mutua.png', day(-2))] },
    },
    {
      owner: 'nieves.pardo@belmonte.example',
      type: 'sickness',
      status: 'done',
      data: {
        sickness_type: 'common_sickness',
        event_type: 'pa',
        ...days(-30, -30),
        collegiate_number: '10000012',
        hospital_province: '28',
        sick_fit_work_cause_id: '1',
      },
      more: { vantrel: true },
    },
    {
      owner: person('javier.moreno'),
      type: 'absence',
      data: { absence_type: 'test', ...hours(2, '08:00', '11:00') },
    },
    {
      owner: person('carmen.soto'),
      type: 'expense',
      subtype: 'mileage',
      data: {
        startDate: day(-4),
        mileage: 120,
        amount_per_km: 0.26,
        amount: 31.2,
        currency: 'EUR',
        expense_type: 'mileage_expense',
      },
    },
    { owner: person('luis.ortega'), type: 'remoting', data: days(1, 5), more: { remotingType: 'days' } },
    { owner: person('sofia.delgado'), type: 'vacation', status: 'done', data: days(0, 4) },
    {
      owner: person('pablo.herrero'),
      type: 'expense',
      subtype: 'ticket',
      data: {
        startDate: day(-6),
        amount: 18.2,
        currency: 'EUR',
        expense_type: 'taxi_expense',
        merchant: 'Radio Taxi',
      },
    },
    {
      owner: person('teresa.aguilar'),
      type: 'absence',
      status: 'done',
      data: { absence_type: 'wedding', ...days(-3, 7) },
    },
    { owner: 'yolanda.saez@miravalle-logistica.example', type: 'vacation', data: days(5, 9) },
    { owner: 'ivan.duarte@miravalle-logistica.example', type: 'vacation', data: days(12, 16) },
  ]
}

/**
 * Gives all three sources the same now, so that their dates agree with one another. The result is
 * a plain list; sampleState saves it and also hands it to clockingRecords, which works from the
 * same requests.
 */
export function requestRecords(now: Date): StoredRecord[] {
  // The index runs on through all three lists, which keeps the ids apart: the first past request
  // continues where the samples end. The defaults apply to undefined only, so a null would pass
  // through as it is.
  return [...samples(now), ...pastRequests(now), ...paperRequests(now)].map(
    ({ owner, type, subtype, status = 'pending', data = {}, more }, index) => {
      // Company, employee id and approvers all come from this member. The lookup has the address
      // alone to go by, although the one of marta.ibanez stands on the roster for two companies;
      // her requests belong to whichever of the two is returned.
      const member = memberByEmail(owner)
      // Spreads the creation times over the last nine days and the hours from 10:30 to 17:30.
      // Index 0 gives one day back at 10:30; index 10 gives two days back (10 % 9 = 1) at 12:30
      // (10 % 8 = 2). The dates inside data play no part in it.
      const created = madrid(dayFrom(now, -1 - (index % 9)), `1${index % 8}:30`)
      // more has to stay last, because it replaces defaults set above it: documents given by a
      // sample take the place of the empty list, and the two-step history of a past request takes
      // the place of the single create entry. Whole fields are replaced, not merged, so a history
      // given in more must contain its own create step. A field such as status or _id in more
      // would win as well.
      return {
        _id: idOf(`request:${index}`),
        type,
        subtype,
        status,
        companies_id: companyId(member.company),
        employees_id: employeeId(member.company, owner),
        related_employees_id: approversOf(member),
        involved_employees_id: [],
        escalated_employees_id: [],
        documents: [],
        data,
        bpm_history: [{ ts: created, by: owner, action: { name: 'create' } }],
        ...more,
      }
    },
  )
}

/**
 * Describes a document attached to a request; no content is stored with it. Callers put it in the
 * documents list of more, and spread it first when they need further fields, such as signed or a
 * status.
 */
function file(type: string, name: string, date: string, subject?: string): Record<string, unknown> {
  // The hmac is an id whose key holds the file name alone, without type, owner or date, so give
  // each file a name of its own. A subject left out stays as an undefined key here and disappears
  // when sampleState passes the records through JSON.
  return { type, name, date, subject, hmac: idOf(`file:request:${name}`) }
}
