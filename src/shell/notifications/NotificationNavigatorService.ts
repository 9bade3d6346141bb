import { calendarDay } from '@/core/dates'
import { screenState } from '@/core/navigation'
import { isItMe } from '@/core/people'
import type { PushPayload } from '@/core/persistentStorage'
import { isAndroid } from '@/platform/device'
import { factsOf } from '@/requests/kinds'

/** A screen on the way to what a notification is about, and what of its record the screen is opened with. */
export interface NavigationStep {
  url: string
  id?: true
  type?: true
  pdf?: true
  portfolio_template_id?: true
  process_id?: true
  year?: number | null
  /** 0 for January. */
  month?: number | null
  day?: number | null
  team?: boolean
  request_id?: string
  showModalDetail?: boolean
}

type Value = NonNullable<PushPayload['value']>

const step = (screen: string, params: Omit<NavigationStep, 'url'> = {}): NavigationStep => ({
  url: screenState(screen),
  ...params,
})

/** On the clock of the phone. */
function dayOf(date: Date | string | undefined): Pick<NavigationStep, 'year' | 'month' | 'day'> {
  if (!date) return { year: null, month: null, day: null }
  const read = new Date(date)
  return { year: read.getFullYear(), month: read.getMonth(), day: read.getDate() }
}

function requestDetail({ type = '', subtype }: Value): NavigationStep {
  const keepsType = !subtype || subtype === 'to_personal_matter' || ['flex_payment', 'form'].includes(type)
  const kind = keepsType ? type : subtype
  return factsOf(kind).views === 'newer'
    ? step('basic_request', { type: true, id: true })
    : step(kind, { id: true })
}

function tasks({ type }: Value): NavigationStep[] {
  if (type !== 'process') return [step('task_inbox'), step('task_detail', { id: true })]
  return [
    step('process_list', { portfolio_template_id: true }),
    step('process_detail', { portfolio_template_id: true, process_id: true }),
  ]
}

type StepsOf = (notification: PushPayload) => NavigationStep[]

/** For each kind of notification the screens that lead to its record, so that the way back leads through them. */
export const NotificationNavigatorService: Record<string, StepsOf> = {
  request: ({ value = {} }) => [step('inbox'), requestDetail(value)],
  payroll: () => [step('profile'), step('payroll', { pdf: true })],
  shifts: () => [
    step('profile'),
    { url: isAndroid() ? 'app.android_profile_shifts' : 'tabsController.profileShifts' },
  ],
  flex_payment: () => [step('profile'), step('profile_flex_payment')],
  company: () => [step('company'), step('documents', { pdf: true })],
  teammate: ({ value }) => [step('company'), step('calendar', dayOf(calendarDay(value?.date)))],
  clocking: ({ value = {} }) => [
    step('clocking', {
      ...dayOf(value.startDate),
      team: !isItMe(value.employees_id),
      request_id: value._id,
      showModalDetail: Boolean(value._id),
    }),
  ],
  human_tasks: ({ value = {} }) => [step('task_menu'), ...tasks(value)],
}
