/*
 * Lists the kinds of file with their labels, and tells which of them employees may upload
 * themselves. The nested table is keyed by group and then by type, and fileTypes flattens it into
 * one row for each pair in the wanted language. ownUploads feeds two groups as well as
 * isOwnUpload, so a type added there shows up in both lists and becomes an allowed upload in one
 * step.
 */
import { inLanguage, type Words } from '../words.ts'

/**
 * Keyed by the type of file; the group is the key one level up, in `groups`.
 */
type FileTypes = Record<string, Words>

/** What employees hand in themselves, and find among their own documents afterwards. */
const ownUploads: FileTypes = {
  national_id: ['DNI/NIE', 'Identity document'],
  bank_certificate: ['Certificado bancario', 'Bank certificate'],
  other_document: ['Otro documento', 'Other document'],
}

/** The kinds of file by the group that sorts them into the app's lists. */
const groups: Record<string, FileTypes> = {
  company_policy_docs: {
    company_policy: ['Política de empresa', 'Company policy'],
    policy_to_sign: ['Documento para firmar', 'Document to sign'],
    welcome_guide: ['Guía de acogida', 'Welcome guide'],
    collective_agreement: ['Convenio colectivo', 'Collective agreement'],
  },
  mobile_employee: {
    personal_document: ['Documento personal', 'Personal document'],
    certificate: ['Certificado', 'Certificate'],
    contract: ['Contrato', 'Contract'],
    prl_training: ['Formación en prevención', 'Safety training'],
    training_certificate: ['Diploma de formación', 'Training certificate'],
    ...ownUploads,
  },
  payroll: {
    regular_payroll: ['Nómina', 'Payslip'],
    regular_payroll_signed: ['Nómina firmada', 'Signed payslip'],
    extra_payroll: ['Paga extra', 'Extra payslip'],
    bonus_payroll: ['Bonus', 'Bonus'],
    delay_payroll: ['Atrasos', 'Back pay'],
    payment_in_advance_req: ['Anticipo', 'Advance payment'],
    allowance: ['Dietas', 'Allowances'],
    fire_payroll: ['Finiquito', 'Final settlement'],
    fire_payroll_signed: ['Finiquito firmado', 'Signed final settlement'],
    withholding_tax_cert: ['Certificado de retenciones', 'Withholding certificate'],
    up_to_date_payroll_payments_report: ['Certificado de pago', 'Certificate of payment'],
  },
  upload_mobile_employee: ownUploads,
  company_policy_docs_sign: {
    policy_to_sign: ['Documento para firmar', 'Document to sign'],
  },
  documents_signed: {
    signed_document: ['Documento firmado', 'Signed document'],
    other_document: ['Otro documento', 'Other document'],
    generic_sign: ['Documento genérico firmado', 'Signed general document'],
  },
  employee_training: {
    training_certificate: ['Diploma de formación', 'Training certificate'],
    training_material: ['Material de formación', 'Training material'],
  },
  employee_prl: {
    prl_training: ['Formación en prevención', 'Safety training'],
    prl_medical_check: ['Aptitud médica', 'Medical check'],
  },
  employee_contract: {
    contract: ['Contrato', 'Contract'],
    contract_annex: ['Anexo de contrato', 'Contract annex'],
  },
  requests: {
    attachments: ['Adjunto', 'Attachment'],
    absence_report: ['Justificante', 'Proof of absence'],
    sickness_report: ['Parte médico', 'Medical report'],
    expense_ticket: ['Tique', 'Receipt'],
    time_sheet_report: ['Parte de horas', 'Time sheet'],
  },
}

/** Uploads of these types ask for a description. */
const withDescription = new Set(['other_document', 'attachments'])

/**
 * A type can occur in several groups, so only group and type together identify a row. For example,
 * other_document gives three rows, under mobile_employee, upload_mobile_employee and
 * documents_signed, each with additional_fields set to true, because that flag depends on the type
 * alone.
 */
export function fileTypes(language: string): Record<string, unknown>[] {
  // Rows keep the order of the literals above: group by group, and within mobile_employee the
  // spread ownUploads come after its five own types, which makes eight rows.
  return Object.entries(groups).flatMap(([group, types]) =>
    Object.entries(types).map(([type, label]) => ({
      group,
      type,
      label: inLanguage(label, language),
      additional_fields: withDescription.has(type),
    })),
  )
}

/** Whether employees may hand in, and take back, documents of the type. */
export const isOwnUpload = (type: string): boolean => Object.hasOwn(ownUploads, type)
