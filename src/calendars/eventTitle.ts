import { requestTypeLabels } from '@/core/codeTables'
import { getAbsenceTitleByRequestType } from '@/core/labels'
import { findBy } from '@/core/lookup'
import { getFullNameFromId, isItMe } from '@/core/people'
import { t } from '@/l10n/translator'

export interface TitledEvent {
  request_type?: string
  absence_type?: string
  status?: string
  employee_id?: string
  /** As the backend words it. */
  title?: string
}

const longestName = 22

/** What somebody is doing or where he is, and who it is unless it is the user. */
export function getTitleFromEvent(event: TitledEvent): string {
  const label = labelOf(event)
  // The backend's own words name the person already.
  if (!label) return event.title ?? ''
  const isPendingVacation = event.request_type === 'vacation' && event.status === 'pending'
  const name = !isItMe(event.employee_id) && getFullNameFromId(event.employee_id, true, longestName)
  return [label, isPendingVacation && t('calendar.pending-approval'), name && `${t('calendar.of')} ${name}`]
    .filter(Boolean)
    .join(' ')
}

function labelOf({ absence_type, request_type }: TitledEvent): string | undefined {
  const code = absence_type || request_type
  if (findBy(requestTypeLabels, 'code', code)) return t(`request-type.${code}`)
  return getAbsenceTitleByRequestType(code)
}
