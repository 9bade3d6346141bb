import { computed, reactive, ref } from 'vue'
import { getCoinForCode, displayNameFromMasterTable } from '@/core/labels'
import { findBy } from '@/core/lookup'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { showAlert, showConfirm } from '@/platform/dialogs'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { leaveField } from '@/widgets/fields/leaveField'
import { SingleModal } from '@/widgets/modals/singleModal'
import { ExpenseSteps } from './ExpenseSteps'
import { withScan } from './scannedTicket'
import { calculateTaxes, checkTaxLinesFilled, type TaxReading } from './taxLines'
import { faultOfTicket } from './ticketFaults'

const reading: TaxReading = { emptyIsZero: true }

const questions = {
  amount: 'fill_amount',
  expense_type: 'fill_type',
  currency: 'fill_currency',
  startDate: 'fill_date',
  merchant_id: 'fill_merchant_id',
  invoice_id: 'fill_invoice_id',
  tax_lines: 'tax_lines_not_total',
}
const ask = (question: string) =>
  showAlert(t(`expense_detail.validations.${question}`), t('expense_detail.validations.error'))

/** A receipt that an employee has paid, on its screen and in the form of a new one. */
export function ExpenseCtrl(screen: AnyRequest) {
  const isCertified = computed(() => Boolean(screen.company?.parametrization.expense_report))
  const selectedCoin = computed(() => getCoinForCode(screen.data.currency))
  const steps = ExpenseSteps(screen, 'expense_detail')
  const taxLines = SingleModal()
  const isSubmitting = ref(false)

  screen.onTicketScanned((scanned) =>
    screen.edit((request) => {
      request.data = withScan(request.data ?? {}, scanned, rootScope.expenseCategories)
    }),
  )

  /** An expense without its receipt is taxed, so the user has to want it. */
  async function mayGoWithoutReceipt(): Promise<boolean> {
    const answer = await showConfirm({
      title: t('expenses_modal.title'),
      message: t('expenses_modal.body'),
      buttons: [t('expenses_modal.cancel_button'), t('expenses_modal.ok_button')],
    })
    return answer === 2
  }

  /** Files a new ticket, or stores a changed one, once nothing is missing on it. */
  async function checkAndSubmit(): Promise<void> {
    if (isSubmitting.value) return
    isSubmitting.value = true
    try {
      await leaveField()
      const fault = faultOfTicket(screen.data, isCertified.value)
      if (fault) return await ask(questions[fault])
      const hasReceipt = screen.attachments.length || screen.documents.length
      if (!hasReceipt && !(await mayGoWithoutReceipt())) return
      if (screen.isForm) await screen.submitRequest()
      else await screen.saveRequest()
    } finally {
      isSubmitting.value = false
    }
  }

  async function openTaxLinesModal(): Promise<void> {
    await leaveField()
    await taxLines.open(() => import('@/templates/tax-lines-modal.vue'), {
      screen,
      reading,
      onLeave: removeTaxLinesModal,
    })
  }

  /** Unfinished lines hold whoever can finish them. */
  async function removeTaxLinesModal(): Promise<void> {
    await leaveField()
    if (screen.mayEdit && !checkTaxLinesFilled(screen.data, reading)) return ask('fill_tax_lines')
    await taxLines.close()
    if (!screen.isForm && screen.mayEdit) await checkAndSubmit()
  }

  return reactive({
    isCertified,
    selectedCoin,
    isSubmitting,
    category: computed(() =>
      displayNameFromMasterTable(rootScope.expenseCategories, screen.data.expense_type ?? undefined),
    ),
    calculateTaxes: () => void calculateTaxes(screen.data, undefined, reading),
    pickCoin: () => screen.pickCodeWithModal('coin', 'data.currency', 'code', selectedCoin.value),
    pickCategory: () =>
      screen.pickCodeWithModal(
        'expenseCategory',
        'data.expense_type',
        'code',
        findBy(rootScope.expenseCategories, 'code', screen.data.expense_type),
      ),
    checkAndSubmit,
    openTaxLinesModal,
    approveExpense: steps.approve,
    rejectExpense: steps.reject,
    cancelExpense: steps.cancel,
  })
}
export type Expense = ReturnType<typeof ExpenseCtrl>
