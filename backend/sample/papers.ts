/*
 * Supplies the sample requests that are about papers: signatures, certified deliveries, a change
 * of bank account, and time sheets and reports. Small helpers build files, form fields and dates,
 * and one long list combines them for two people. How far a signature has come shows in the status
 * together with the files that lie beside the paper. The dates are counted from now, so that the
 * states keep their distance from today.
 */
import { madrid, workingDay } from '../clock.ts'
import { idOf } from '../ids.ts'
import type { RequestSample } from './requestSample.ts'

const ana = 'ana.ruiz@miravalle.example'
const hugo = 'hugo.santos@miravalle.example'

/**
 * The hmac depends on the name alone, so files that should differ need different names, whoever
 * owns them. Values in more come last and can replace the ones set here.
 */
const file = (type: string, name: string, date: string, more: Record<string, unknown> = {}) => ({
  type,
  name,
  date,
  hmac: idOf(`file:paper:${name}`),
  ...more,
})

/**
 * A text field unless more says otherwise. The name is also what tells the fields of one paper
 * apart.
 */
const field = (fieldName: string, more: Record<string, unknown> = {}) => ({
  type: 'textInput',
  fieldName,
  ...more,
})

/** Papers to sign, to read and to hand in, in every state that one can find them in. */
export function paperRequests(now: Date): RequestSample[] {
  // Counts in working days, not calendar days: day(-3) reaches further back when a weekend lies
  // between. Zero starts from now and negative numbers go back.
  const day = (count: number) => madrid(workingDay(now, count))
  const at = (count: number, time: string) => madrid(workingDay(now, count), time)
  // The date and both times belong to the same working day, because all three use the same count.
  // hours(-1, '08:00', '14:30') gives six and a half hours on the last working day.
  const hours = (count: number, from: string, to: string) => ({
    startDate: day(count),
    startTime: at(count, from),
    endTime: at(count, to),
  })
  // The drawn signature as a file of its own. It takes the same count as the paper it belongs to,
  // so that both carry one date.
  const image = (name: string, count: number) => file('signature', `${name}.b64`, day(count))
  // The finished paper, named after its subject. The length of 48,000 is only a default, and one
  // case below sets it to 0 to stand for a version that could not be made.
  const signed = (subject: string, count: number, more: object = {}) =>
    file('signed_document', `${subject}.pdf`, day(count), {
      subject,
      signed: true,
      file_length: 48_000,
      ...more,
    })

  // The signatures run through the stages: a paper alone is still to be signed, a paper with an
  // image has been signed by hand, and a signed document with its image and the status done is
  // complete. Entries without a status leave it to the code that turns these samples into
  // requests. An owner is given by address, so it has to be one from the roster. To show a further
  // state, add an entry here instead of changing one, since the others each stand for a case of
  // their own.
  return [
    {
      owner: ana,
      type: 'signature',
      data: { startDate: day(0) },
      more: {
        documents: [
          file('policy_to_sign', 'entrega_de_equipos.pdf', day(0), { subject: 'Entrega de equipos' }),
          file('pdf_image', 'entrega_de_equipos.png', day(0), {
            annotations: [
              field('Número de serie', { required: true, notes: 'Está en la etiqueta de la parte inferior' }),
              field('Talla de la ropa de trabajo', { required: true }),
              field('Observaciones'),
              { type: 'signature', fieldName: 'Firma' },
            ],
          }),
        ],
      },
    },
    {
      owner: ana,
      type: 'signature',
      data: { startDate: day(-3) },
      more: {
        documents: [
          file('policy_to_sign', 'uso_del_vehiculo.pdf', day(-3), { subject: 'Uso del vehículo de empresa' }),
          image('firma_vehiculo', -3),
        ],
      },
    },
    {
      owner: ana,
      type: 'signature',
      status: 'done',
      data: { startDate: day(-45) },
      more: { documents: [signed('Acuerdo de teletrabajo', -45), image('firma_teletrabajo', -45)] },
    },
    {
      owner: ana,
      type: 'signature',
      status: 'canceled',
      data: { startDate: day(-50) },
      more: {
        documents: [
          file('policy_to_sign', 'cesion_de_imagen.pdf', day(-50), { subject: 'Cesión de imagen' }),
        ],
      },
    },
    {
      owner: hugo,
      type: 'signature',
      data: { startDate: day(-1) },
      more: {
        documents: [file('policy_to_sign', 'recibo_de_epis.pdf', day(-1), { subject: 'Recibo de los EPI' })],
      },
    },
    {
      owner: hugo,
      type: 'signature',
      data: { startDate: day(-6) },
      more: {
        documents: [
          file('policy_to_sign', 'anexo_de_jornada.pdf', day(-6), { subject: 'Anexo de jornada' }),
          image('firma_jornada', -6),
          // The signed version could not be made.
          signed('Anexo de jornada', -6, { file_length: 0 }),
        ],
      },
    },
    {
      owner: ana,
      type: 'certified_delivery',
      status: 'done',
      data: {
        startDate: day(-15),
        subject: 'Certificado de retenciones',
        body: 'Adjuntamos tu certificado de retenciones del año pasado.',
      },
      more: {
        documents: [
          file('attachments', 'certificado_de_retenciones.pdf', day(-15), {
            subject: 'Certificado de retenciones',
          }),
          file('certificate_of_delivery', 'acuse.pdf', day(-15), { subject: 'Certificado de entrega' }),
          file('ots', 'acuse.ots', day(-15)),
        ],
      },
    },
    {
      owner: hugo,
      type: 'certified_delivery',
      status: 'canceled',
      data: { startDate: day(-12), subject: 'Cambio de centro', body: 'Ya no es aplicable.' },
      more: { documents: [file('attachments', 'cambio_de_centro.pdf', day(-12))] },
    },
    {
      owner: ana,
      type: 'account_change',
      data: {
        startDate: day(-1),
        old_account: 'ES9121000418450200051332',
        new_account: 'ES7921000813610123456789',
      },
      more: { related_employees_id: [] },
    },
    { owner: ana, type: 'time_sheet', status: 'rejected', data: { startDate: day(-30) } },
    {
      owner: hugo,
      type: 'time_sheet',
      data: { startDate: day(-2), description: 'Semana de inventario' },
      more: {
        documents: [
          file('time_sheet_report', 'inventario_1.png', day(-2)),
          file('time_sheet_report', 'inventario_2.png', day(-2)),
          file('ots', 'inventario.ots', day(-2)),
        ],
      },
    },
    {
      owner: hugo,
      type: 'time_sheet',
      status: 'done',
      data: { startDate: day(-22) },
      more: { documents: [file('time_sheet_report', 'parte_de_mayo.pdf', day(-22))] },
    },
    {
      owner: hugo,
      type: 'time_report',
      data: { ...hours(-1, '08:00', '14:30'), description: 'Montaje de la línea 3' },
    },
    { owner: ana, type: 'time_report', status: 'done', data: hours(-8, '09:00', '12:00') },
    { owner: hugo, type: 'time_report', status: 'cancel_pending', data: hours(-9, '22:00', '06:00') },
  ]
}
