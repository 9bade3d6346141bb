import dayjs from 'dayjs'
import type { Company } from '@/core/types'
import type { ClockingRequest } from './ClockingRequest'
import { clockingSettings, type BlockingDays, type ClockingSettings } from './clockingSettings'

const DAY = 86_400_000

/** A form that was emptied and one that says 0 both block; only a setting that was never made does not. */
const isZero = (days: BlockingDays): boolean => days !== null && days !== undefined && Number(days) === 0

/** Whether a clocking is too old to be changed by whoever asks; the administrator's setting goes first. */
export function shouldBeNotModified(
  { data }: Pick<ClockingRequest, 'data'>,
  company: Company | undefined,
  isMine: boolean,
  isTeamLeader: boolean,
  isAdmin: boolean,
): boolean {
  if (!company?.parametrization) return false
  const settings = clockingSettings(company)
  const own = settings.modify_blocking_days
  let days: BlockingDays = 0
  if (isAdmin) days = settings.modify_blocking_days_admin ?? own
  else if (isMine) days = own
  else if (isTeamLeader) days = settings.modify_blocking_days_team_leader ?? own

  if (isZero(days)) return true
  if (days === null || days === undefined || !data.startDate) return false
  return Math.abs(Date.now() - data.startDate.getTime()) / DAY > Number(days)
}

/** Whether the day is too far away for a clocking typed by hand. */
export function isDayCapped(
  day: Date | undefined,
  { modify_blocking_days: days }: ClockingSettings,
): boolean {
  if (days === null || days === undefined || days === '') return false
  return Math.abs(dayjs(day).diff(dayjs(), 'day')) >= Number(days)
}
