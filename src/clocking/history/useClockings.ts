import { chevronForward, locationOutline, stopwatchOutline } from 'ionicons/icons'
import { go, screenState } from '@/core/navigation'
import type { CardListItem, NavigationListItem } from '@/widgets/lists/rows'
import { secondsToHms } from '../clockedTime'
import { dayText, periodText, placesText } from '../dayTexts'
import { daysOf, monthsOf, type ClockedSeconds, type HistoryEntry } from './historyEntries'

/** Room for the end that is still to come. */
const openEnd = '     '

/**
 * The employee's clockings by month, by day and one by one, as the widgets' lists show them. Both generations of
 * screens use it, each with its own translator.
 */
export function useClockings(translate: (key: string) => string) {
  const card = (title: string, figures: ClockedSeconds, navigate: () => unknown): CardListItem => ({
    title: { leftValue: title, rightValue: secondsToHms(figures.total) },
    content: [
      {
        bubble: true,
        leftValue: `${translate('clocking-profile-data.approved')}: ${secondsToHms(figures.approved_total)}`,
        rightValue: `${translate('expenses-profile-data.pending')}: ${secondsToHms(figures.pending_total)}`,
      },
    ],
    navigate: () => void navigate(),
  })

  const clockingOptions = (history: readonly HistoryEntry[]): CardListItem[] =>
    monthsOf(history).map((month) =>
      card(month.label, month, () =>
        go(screenState('profile_clocking_day'), { month_clockings: month.clockings, title: month.label }),
      ),
    )

  const clockingMonthByDays = (month: readonly HistoryEntry[], monthTitle: string): CardListItem[] =>
    daysOf(month).map((day) =>
      card(day.dateText, day, () =>
        go(screenState('profile_clocking_day_detail'), {
          day_clockings: day.clockings,
          title: `${day.day} ${monthTitle}`,
        }),
      ),
    )

  function smallTexts(entry: HistoryEntry): string[] {
    const { startsOtherDay, endsOtherDay } = entry
    return [
      placesText(entry),
      startsOtherDay && `${translate('week-navigator.start-on')} ${startsOtherDay}`,
      endsOtherDay && `${translate('week-navigator.finish-on')} ${endsOtherDay}`,
    ].filter((text) => text !== undefined)
  }

  const row = (entry: HistoryEntry, open: (entry: HistoryEntry) => unknown): NavigationListItem => ({
    leftIcon: entry.subtype === 'auto' ? locationOutline : stopwatchOutline,
    name: dayText(entry.startDate),
    smallText: smallTexts(entry),
    rightText: periodText(entry.startDate, entry.stopDate, openEnd),
    rightTextClass: 'badge badge-light',
    // A report of hours is no clocking that could be opened.
    ...(entry.type !== 'time_report' && { rightIcon: chevronForward, action: () => void open(entry) }),
  })

  /** What waits for approval, then what has it; anything else is not listed. */
  function clockingDayDetailList(
    day: readonly HistoryEntry[],
    open: (entry: HistoryEntry) => unknown,
  ): NavigationListItem[] {
    const section = (status: string, bubble: string, title: string, none: string): NavigationListItem[] => {
      const rows = day.filter((entry) => entry.status === status).map((entry) => row(entry, open))
      const text = (key: string) => translate(`clocking-day-detail-profile-data.${key}`)
      return [{ divider: true, bubble, title: text(title) }, ...(rows.length ? rows : [{ name: text(none) }])]
    }
    return [
      ...section('pending', 'pending-bubble', 'pending-approve', 'no-pending-approve'),
      ...section('done', 'approved-bubble', 'approved', 'no-approved-clockings'),
    ]
  }

  return { clockingOptions, clockingMonthByDays, clockingDayDetailList }
}
