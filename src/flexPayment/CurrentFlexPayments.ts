import dayjs from 'dayjs'
import { calendarDay, clone, storedDay } from '@/core/dates'
import { findBy, forceArray } from '@/core/lookup'
import { rootScope } from '@/core/rootScope'
import type {
  Company,
  Employee,
  FlexPaymentHolder,
  FlexPaymentIncidence,
  FlexPaymentProduct,
  Request,
} from '@/core/types'
import { workplaceOf } from '@/core/workplaces'

/** A product as the employee has it. */
export interface OfferedProduct extends FlexPaymentProduct {
  active?: boolean
  /** In force, or asked for. */
  amount?: number
  /** A change that is still to come. */
  willChangeDate?: Date
  willChangeAmount?: number
  holders?: FlexPaymentHolder[]
  /** The employee's own request for it waits for its approval. */
  approvalPending?: boolean
}

type Person = Pick<Employee, '_id' | 'flex_payments' | 'incidences' | 'contract_data'>
type Offer = Pick<Company, 'parametrization' | 'workplaces'>

export const activeFlexPayments = (
  employee: Pick<Employee, 'incidences'> | undefined,
  now = new Date(),
): FlexPaymentIncidence[] =>
  (employee?.incidences ?? []).filter(
    ({ type, end }) => type === 'flex_payment' && (!end || (storedDay(end) ?? end) >= now),
  )

/** The request for a product that the employee is still waiting for. */
export const pendingFlexPayment = (
  productId: string | undefined,
  employee: Pick<Employee, '_id'> | undefined,
  requests: readonly Request[] | undefined,
): Request | undefined =>
  productId && employee?._id
    ? requests?.find(
        ({ subtype_id, status, employees_id }) =>
          subtype_id === productId && status === 'pending' && employees_id === employee._id,
      )
    : undefined

/** The employee's own list of products counts before that of the workplace, and that before the company's. */
function productsFor(employee: Person | undefined, company: Offer | undefined) {
  const products = company?.parametrization.flex_payments
  const listed = (ids: unknown) => forceArray(ids as string | string[] | undefined)
  const own = listed(employee?.flex_payments)
  const ids = own?.length ? own : listed(workplaceOf(employee, company)?.parametrization?.flex_payments)
  if (!products || !ids?.length) return products
  return ids.flatMap((id) => findBy(products, '_id', id) ?? [])
}

function withIncidence(
  product: OfferedProduct,
  { start, amount, holders }: FlexPaymentIncidence,
  hasCycles: boolean,
  now: Date,
): void {
  product.active = true
  if (hasCycles && start && dayjs(calendarDay(start)).isAfter(now, 'day')) {
    product.willChangeDate = start
    product.willChangeAmount = amount
  } else {
    product.amount = amount
    product.startDate = start
  }
  if (holders) product.holders = holders
}

/** Copies of the products on offer, with what the employee has of each; nothing where the company has no such list. */
export function offeredProducts(
  employee: Person | undefined,
  company: Offer | undefined,
  requests: readonly Request[] | undefined,
  now = new Date(),
): OfferedProduct[] | undefined {
  const incidences = clone(activeFlexPayments(employee, now))
  return productsFor(employee, company)?.map((declared) => {
    const product: OfferedProduct = clone(declared)
    for (const incidence of incidences) {
      if (incidence.subtype_id === product._id) {
        withIncidence(product, incidence, Boolean(declared.startDate), now)
      }
    }
    const pending = pendingFlexPayment(product._id, employee, requests)
    if (pending && !product.willChangeAmount && !product.amount) {
      product.approvalPending = true
      if (pending.data?.amount) product.amount = Number(pending.data.amount)
    }
    return product
  })
}

export const CurrentFlexPayments = {
  getCurrentEmployeeFlexPayments: () =>
    offeredProducts(rootScope.employee, rootScope.company, rootScope.requests),
}
