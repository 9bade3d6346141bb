import { computed, reactive } from 'vue'
import { atMost } from '@/core/atMost'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { findBy } from '@/core/lookup'
import { renewOwnRecord } from '@/core/renewOwnRecord'
import { renewRequests } from '@/core/requestList'
import { rootScope } from '@/core/rootScope'
import type { FlexPaymentProduct, Request } from '@/core/types'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'
import { openRequest } from '@/requests/requestScreen'
import { WizardHandler } from '@/widgets/wizard/WizardHandler'
import { activeFlexPayments, CurrentFlexPayments, pendingFlexPayment } from './CurrentFlexPayments'
import { nextFlexPaymentStartDate } from './nextFlexPaymentStartDate'

const texts = (question: string) => dialogTexts(`flex_payment_detail.${question}_warning_message`)

/** A new request for one of these asks for all it can give. */
const startsAtMaximum = new Set(['restaurant_check', 'transport_check'])

function hasChoice({ code, min_amount: min, max_amount: max }: FlexPaymentProduct): boolean {
  if (code === 'nursery_check') return true
  return min !== undefined && max !== undefined && min >= 0 && max >= 0 && min !== max
}

/** A request to start, change or end a product of flexible pay: its form, and its screen. */
export function FlexPaymentCtrl(screen: AnyRequest) {
  // What has become of earlier requests decides what is offered: an approved one stands in the employee's record.
  const renewed = screen.isForm ? atMost(Promise.allSettled([renewOwnRecord(), renewRequests()])) : undefined

  const products = computed(() => screen.company?.parametrization.flex_payments ?? [])
  const product = computed(() => {
    const { subtype, subtype_id } = screen.request ?? {}
    if (!subtype) return undefined
    return findBy(products.value, '_id', subtype_id) ?? findBy(products.value, 'code', subtype)
  })
  const show_amount = computed(() => Boolean(product.value && hasChoice(product.value)))
  const exists_flex_payment = computed(() =>
    activeFlexPayments(rootScope.employee).some(({ subtype }) => subtype === screen.request?.subtype),
  )
  const pending = computed(() =>
    pendingFlexPayment(screen.request?.subtype_id, rootScope.employee, rootScope.requests),
  )

  /** What the employee has of the product, for him to change. */
  function startFromCurrent(data: NonNullable<Request['data']>, code: string): void {
    const current = CurrentFlexPayments.getCurrentEmployeeFlexPayments()?.find((one) => one.code === code)
    if (current?.holders) data.holders = current.holders
    else if (current?.amount) data.amount = current.amount
  }

  function startAnew(request: Request, data: NonNullable<Request['data']>, chosen: FlexPaymentProduct): void {
    request.subtype = chosen.code
    request.subtype_id = chosen._id
    // Another product may have been chosen before.
    delete data.amount
    delete data.holders
    delete data.disable
    if (startsAtMaximum.has(chosen.code)) data.amount = chosen.max_amount
    if (exists_flex_payment.value && show_amount.value) {
      data.disable = false
      startFromCurrent(data, chosen.code)
    }
    data.holders ??= [{}]
  }

  function select_flexpayment(chosen: FlexPaymentProduct): void {
    screen.edit((request) => {
      const data = (request.data ??= {})
      // After the end of the session, the way back to what was typed leads over the same product.
      if (request.subtype_id !== chosen._id) startAnew(request, data, chosen)
      data.startDate = nextFlexPaymentStartDate(chosen, request)
    })
  }

  const nextStep = () => WizardHandler.wizard('flex_payment')?.next()

  const customNext = (chosen: FlexPaymentProduct) =>
    screen.guarded(async () => {
      if (renewed) {
        showLoading()
        await renewed
        hideLoading()
      }
      select_flexpayment(chosen)
      nextStep()
    })

  const show_disable = (disable: boolean) =>
    screen.edit((request) => void ((request.data ??= {}).disable = disable))

  const cancel_or_modify = (kind: 'cancel' | 'modify') =>
    screen.guarded(() =>
      screen.saveRequestWithAction('save', (request) => {
        ;(request.data ??= {}).disable = kind === 'cancel'
      }),
    )

  async function closeAndNavigateToFlexPayment(): Promise<void> {
    const request = pending.value
    if (!request) return
    await screen.removeModal()
    await openRequest(request, rootScope.company)
  }

  return reactive({
    products,
    product,
    isNursery: computed(() => screen.request?.subtype === 'nursery_check'),
    show_amount,
    exists_flex_payment,
    pending,
    select_flexpayment,
    customNext,
    nextStep,
    show_disable,
    cancel_or_modify,
    closeAndNavigateToFlexPayment,
    addHolder: () => screen.edit(({ data }) => void data?.holders?.push({})),
    cancelFlexPayment: () => screen.cancelRequest(texts('cancel')),
    rejectFlexPayment: () => screen.rejectRequest(texts('reject')),
    approveFlexPayment: () => screen.guarded(() => screen.saveRequestWithAction('close')),
  })
}
