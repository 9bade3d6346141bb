import type { Company, Employee, Request, RequestData } from '@/core/types'

type Owner = Partial<Employee> & { bankAccount?: string }
export type BlankMaker = (employee?: Owner, company?: Partial<Company>) => Request

/** The day on the phone's calendar. */
function today(hours = 0): Date {
  const now = new Date()
  return new Date(now.getFullYear(), now.getMonth(), now.getDate(), hours)
}

const blank =
  (
    type: string,
    data: () => RequestData,
    more: (employee?: Owner, company?: Partial<Company>) => object = () => ({}),
  ): BlankMaker =>
  (employee, company) => ({ type, employees_id: employee?._id, ...more(employee, company), data: data() })

const withOwner = (employee?: Owner) => ({ employees: employee as Employee | undefined })
const inSteps = () => ({ mobile_step: 0 })
const toTheCompany = (_employee?: Owner, company?: Partial<Company>) => ({
  companies_id: company?._id,
  documents: [],
})
const atNine = () => ({ startDate: today(), startTime: today(9), endTime: today(9) })

const ticket = blank(
  'expense',
  () => ({
    startDate: today(),
    amount: null,
    currency: 'EUR',
    expense_type: null,
    tax_lines: [{ tax_rate: 21 }],
  }),
  () => ({ subtype: 'ticket' }),
)

/** The blank request of each kind. Every call makes dates and lists of its own. */
export const newRequestTemplate: Record<string, BlankMaker | undefined> = {
  absence: blank(
    'absence',
    () => ({ date: new Date(), startDate: today(), endDate: today(), comments: null }),
    inSteps,
  ),
  sickness: blank('sickness', () => ({ startDate: null, endDate: null, comments: null }), inSteps),
  account_change: (employee) => ({
    type: 'account_change',
    employees_id: employee?._id,
    mobile_step: 0,
    data: { old_account: employee?.bankAccount },
  }),
  expense: ticket,
  expenses: ticket,
  mileage: blank(
    'expense',
    () => ({
      startDate: today(),
      amount: null,
      mileage: null,
      currency: '',
      amount_per_km: null,
      expense_type: 'mileage_expense',
    }),
    () => ({ subtype: 'mileage' }),
  ),
  allowance: blank(
    'expense',
    () => ({
      startDate: today(),
      overnight: false,
      is_overnight: false,
      amount: null,
      currency: 'EUR',
      expense_type: 'allowance_expense',
    }),
    () => ({ subtype: 'allowance' }),
  ),
  vacation: blank('vacation', () => ({ dates: null }), withOwner),
  overtime: blank('overtime', atNine, withOwner),
  remoting: blank(
    'remoting',
    () => ({ startDate: today(), endDate: today() }),
    (employee) => ({ ...withOwner(employee), remotingType: 'days' }),
  ),
  flex_payment: blank('flex_payment', () => ({ startDate: today(), endDate: null })),
  time_sheet: blank('time_sheet', () => ({ startDate: today() })),
  shift_swap: blank(
    'shift_swap',
    () => ({ type: 'free' }),
    (employee) => ({
      start: today(),
      end: today(),
      employees_id: employee?._id ? [employee._id] : [],
      swap: [],
    }),
  ),
  signature: blank(
    'signature',
    () => ({ startDate: today() }),
    () => ({ documents: [], documents_references: [] }),
  ),
  time_report: blank('time_report', atNine),
  clocking: blank(
    'clocking',
    () => ({ startDate: new Date() }),
    () => ({ subtype: 'auto' }),
  ),
  question_and_answer: blank('question_and_answer', () => ({}), toTheCompany),
  suggestion: blank('suggestion', () => ({}), toTheCompany),
  change_manager: () => ({ type: 'change_manager', manager_email: '', employees_id: '', data: {} }),
  custom_vek: blank('custom_vek', () => ({ startDate: today(), endDate: today() }), withOwner),
}

/** The same blanks as the classic screens ask for them. */
export const RequestTemplateService = newRequestTemplate
