/*
 * Puts together the sample documents of one person from the company, the e-mail address and the
 * date, without reading or saving anything. A local helper shapes every record, one function
 * supplies the payslip months and another two rarer payroll papers. Dates hang on the UTC year of
 * `now`, and what would still lie in the future is filtered out last.
 */
import { madrid } from '../clock.ts'
import { idOf, pick } from '../ids.ts'

/** What a company keeps for one of its people: payslips and whatever else comes with them, contracts, diplomas. */
export function employeeDocuments(company: string, email: string, now: Date): Record<string, unknown>[] {
  // The hmac comes from company, person and name but not from the type, so names have to differ
  // within one person's list.
  const document = (type: string, name: string, day: string, more: Record<string, unknown> = {}) => ({
    type,
    name,
    date: madrid(day),
    hmac: idOf(`file:${company}:${email}:${name}`),
    ...more,
  })
  const year = now.getUTCFullYear()
  // The latest month is kept apart, so indexes count from the one before it: in March 2026 `last`
  // is 2026-02 and index 3 of the others, the signed payslip, is 2025-10.
  const [last, ...earlier] = lastMonths(now, 14)
  const payslip = (month: string, more?: Record<string, unknown>) =>
    document('regular_payroll', `nomina_${month}.pdf`, `${month}-28`, more)
  // The closing filter compares dates as text, so they must be in ISO form. On 10 January it drops
  // the withholding certificate, dated the 31st.
  return [
    document('profile_picture', 'foto.png', `${year - 1}-01-10`),
    payslip(last),
    ...earlier.map((month, index) => payslip(month, { signed: index === 3 || undefined })),
    document('extra_payroll', `paga_extra_${year - 1}-12.pdf`, `${year - 1}-12-15`),
    document('extra_payroll', `paga_extra_${year - 1}-06.pdf`, `${year - 1}-06-15`),
    document('withholding_tax_cert', `retenciones_${year - 1}.pdf`, `${year}-01-31`),
    ...occasional(email, year).map(([type, day]) => document(type, `${type}_${day}.pdf`, day)),
    document('contract', 'contrato.pdf', `${year - 1}-02-15`, { subject: 'Contrato indefinido' }),
    document('contract_annex', 'anexo.pdf', `${year - 1}-09-01`, { subject: 'Cambio de categoría' }),
    document('prl_training', 'prevencion.pdf', `${year - 1}-03-04`, { subject: 'Riesgos del puesto' }),
    document('prl_medical_check', 'aptitud.pdf', `${year - 1}-05-20`),
    document('training_certificate', 'manipulador.pdf', `${year - 1}-11-12`, {
      subject: 'Manipulación de alimentos',
    }),
    document('certificate', 'certificado_de_empresa.pdf', `${year - 1}-12-02`),
    document('personal_document', 'acuerdo_de_teletrabajo.pdf', `${year - 1}-10-08`, {
      subject: 'Teletrabajo',
      signed: true,
    }),
    // Not signed yet, so it can be chosen for that.
    document('signed_document', 'horario.pdf', `${year - 1}-12-09`, { subject: 'Acuerdo de horario' }),
    document('national_id', 'dni.png', `${year - 1}-02-14`),
  ].filter(({ date }) => date <= now.toISOString())
}

/** What not everybody gets, so that each kind of payroll document is found with somebody. */
function occasional(email: string, year: number): [type: string, day: string][] {
  const kinds: [string, string][] = [
    ['bonus_payroll', `${year - 1}-03-31`],
    ['payment_in_advance_req', `${year - 1}-08-04`],
    ['delay_payroll', `${year - 1}-07-20`],
    ['up_to_date_payroll_payments_report', `${year - 1}-09-12`],
    ['allowance', `${year - 1}-05-09`],
    ['regular_payroll_signed', `${year - 1}-04-30`],
    ['fire_payroll', `${year - 2}-08-31`],
    ['fire_payroll_signed', `${year - 2}-09-02`],
  ]
  // Three steps on among eight kinds can never meet the first again: 6 gives `fire_payroll` and,
  // as 9 % 8 is 1, `payment_in_advance_req`.
  const first = pick(`${email}:payroll`, kinds.length)
  return [kinds[first], kinds[(first + 3) % kinds.length]]
}

/** The months before this one as "2026-03", the latest first. */
function lastMonths(now: Date, count: number): string[] {
  // Date.UTC carries negative months into the year before: in January 2026, index 0 is month -1,
  // so "2025-12".
  return Array.from({ length: count }, (_, index) =>
    new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - 1 - index, 1)).toISOString().slice(0, 7),
  )
}
