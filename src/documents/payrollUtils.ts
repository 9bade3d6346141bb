import type { TypeDisplay } from '@/core/documentNames'
import { i18n } from '@/l10n/translator'

const payslip = 'img/quorvelin_payroll.svg'
const month = 'MMMM YYYY'
const year = 'YYYY'

const type = (img: string, key: string, dateFormat?: string): TypeDisplay => ({
  img,
  name: () => i18n.t(`payroll-list.${key}`),
  dateFormat: () => dateFormat,
})

const regular: TypeDisplay = {
  img: payslip,
  name: (signed) => i18n.t(signed ? 'payroll-list.payroll-signed' : 'payroll-list.payroll-of'),
  dateFormat: () => month,
}

/** How the newer views show each type of payroll document. */
export const payrollUtils: Record<string, TypeDisplay | undefined> = {
  regular_payroll: regular,
  payment_in_advance_req: type(payslip, 'payment_in_advance_req', month),
  fire_payroll: type(payslip, 'fire-payroll'),
  extra_payroll: type('img/quorvelin_payroll_extra.svg', 'extra-payroll-of', month),
  bonus_payroll: type('img/quorvelin_bonus.svg', 'bonus-of', month),
  withholding_tax_cert: type('img/quorvelin_cert.svg', 'withholding-tax-certificates-of', year),
  delay_payroll: type(payslip, 'delay-payroll-of', year),
  up_to_date_payroll_payments_report: type(payslip, 'up_to_date_payroll_payments_report', month),
  fire_payroll_signed: type(payslip, 'fire-payroll-signed', month),
  regular_payroll_signed: type(payslip, 'payroll_of_signed', month),
  allowance: type(payslip, 'allowance-of', month),
}

/** The classic screen says of a signed payslip only that it is one. */
export const classicPayrollUtils: typeof payrollUtils = {
  ...payrollUtils,
  regular_payroll: { ...regular, dateFormat: (signed) => (signed ? undefined : month) },
}
