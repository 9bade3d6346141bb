import type { CompanyParametrization } from '@/core/types'
import { twoDecimals } from '@/leave/vacation/balanceTexts'
import type { ListDataItem } from '@/widgets/lists/rows'

/** How many days of vacation the employee has, as the backend counts them. */
export interface VacationFigures {
  /** Granted by contract or agreement; none without a policy. */
  days_count?: number
  /** Days of the calendar, not of work. */
  is_natural?: boolean
  /** The day of each year before which they must be taken. Its month counts from 0. */
  spend_before?: { day: number; month: number }
  pending_today?: number
  pending_eoy?: number
  allow_vacation_fraction?: boolean
}

type Translate = (key: string) => string

const text = (name: string) => `vacation-profile-data.${name}`

function granted({ days_count, is_natural }: VacationFigures, t: Translate): string {
  if (typeof days_count !== 'number') return t(text('no-holiday-policy-defined'))
  return `${days_count} ${t(text(is_natural ? 'calendar-days' : 'working-days'))}`
}

function availableToday({ pending_today = 0, allow_vacation_fraction }: VacationFigures): string {
  return twoDecimals(allow_vacation_fraction ? pending_today : Math.round(pending_today) + 0)
}

/** What the screen of the balance lists; nothing is known before the first answer. */
export function vacationRows(
  figures: VacationFigures | undefined,
  settings: Partial<CompanyParametrization>,
  t: Translate,
): ListDataItem[] {
  if (!figures) return []
  const { spend_before, pending_eoy } = figures
  const group = (title: string, value: ListDataItem) => [
    { class: 'item-divider', title: t(text(title)) },
    value,
  ]
  const days = t(text('days'))
  return [
    ...group('total-days-by-contract-agreement', { id: 'days', strongDesc: granted(figures, t) }),
    ...(spend_before
      ? group('vacations-expiry', {
          id: 'expiry',
          strongDesc: `${t(text('before'))} ${spend_before.day}/${spend_before.month + 1}`,
        })
      : []),
    ...(settings.hide_vacation_available_days_today
      ? []
      : group('available-days-today', {
          id: 'vacations_now',
          strongDesc: `${availableToday(figures)} ${days}`,
          smallText: `<i>(*) ${t(text('available-days-accrued-to-this-day-consumed-to-this-day'))}</i>`,
        })),
    ...(settings.hide_vacation_available_end_year
      ? []
      : group('days-available-until-the-end-of-the-year', {
          id: 'vacations_end_of_year',
          strongDesc: `${typeof pending_eoy === 'number' ? twoDecimals(pending_eoy) : '-'} ${days}`,
        })),
  ]
}
