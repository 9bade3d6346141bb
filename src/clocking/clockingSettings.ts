import { rootScope } from '@/core/rootScope'
import type { Company, CompanyParametrization } from '@/core/types'

/** Days as the company's form stored them: a number, its text, or nothing. */
export type BlockingDays = number | string | boolean | null | undefined

/** What a company can set about clocking. */
export interface ClockingSettings extends CompanyParametrization {
  project_required?: boolean
  hide_project?: boolean
  show_effective_time_clocking?: boolean
  show_effective_time_clocking_hours?: boolean
  show_non_effective_time_clocking_hours?: boolean
  limit_effective_time_hours?: number
  modify_blocking_days?: BlockingDays
  modify_blocking_days_team_leader?: BlockingDays
  modify_blocking_days_admin?: BlockingDays
  reconcile_clocking_schedule?: boolean
  hide_clocking_location?: boolean
  hide_manual_location_select?: boolean
  hide_related?: boolean
  show_theoretical_on_clocking?: boolean
  use_tasks_after_clocking?: boolean
  disable_comments?: boolean
  create_virtual_clocking?: boolean
  create_virtual_clocking_employee?: boolean
  qr_enabled?: boolean
  hide_who_is_in?: boolean
  show_who_is_in_for_involved?: boolean
}

export const clockingSettings = (company: Company | undefined = rootScope.company): ClockingSettings =>
  company?.parametrization ?? {}
