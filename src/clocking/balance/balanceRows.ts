import dayjs from 'dayjs'
import type { AggregationMap } from '@/quadrant/types'
import { secondsToHms } from '../clockedTime'

export interface BalanceRow {
  /** The first day of the period, "YYYYMMDD". */
  key: string
  title: string
  /** The balance with its sign; nothing for less than a minute too much. */
  value: string
  worked_hours: number | undefined
}

export function balanceText(hours: number | undefined): string {
  // Sums of decimal hours miss the whole minute by a hair, and would lose it.
  const seconds = Math.round((hours || 0) * 3600)
  if (seconds < 0) return `-${secondsToHms(-seconds)}`
  return seconds < 60 ? '' : `+${secondsToHms(seconds)}`
}

/** The periods in which something was worked or owed, the latest first. */
export const balanceRows = (periods: AggregationMap | undefined, titleFormat: string): BalanceRow[] =>
  Object.entries(periods ?? {})
    .filter(([, figures]) => figures.measured_overtime_hours || figures.worked_hours)
    .sort(([one], [other]) => other.localeCompare(one))
    .map(([key, { measured_overtime_hours, worked_hours }]) => ({
      key,
      title: dayjs(key).format(titleFormat),
      value: balanceText(measured_overtime_hours),
      worked_hours,
    }))
