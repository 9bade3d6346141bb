import dayjs from 'dayjs'
import { getFullNameFromEmail } from '@/core/people'
import type { HistoryEntry, Request } from '@/core/types'
import { t } from '@/l10n/translator'
import { stepLabels } from '../history/stepLabels'

const author = (by: string | undefined) => by && (getFullNameFromEmail(by) ?? 'Administración')

/** What happened to the request after its creation; steps of the same instant are told as one. */
export function historyLines(request: Request): string[] {
  const labels = stepLabels(request)
  const moments = new Map<number, HistoryEntry[]>()
  for (const entry of request.bpm_history ?? []) {
    const moment = new Date(entry.ts).getTime()
    moments.set(moment, [...(moments.get(moment) ?? []), entry])
  }
  return [...moments.values()].slice(1).flatMap((entries) => {
    const step = entries.flatMap(({ action }) => labels.get(action?.name ?? '') ?? [])[0]
    if (!step) return []
    const moment = dayjs(entries[0].ts)
    const when = `${moment.format('DD/MM/YYYY')} ${t('request-history.at')} ${moment.format('HH:mm:ss')}`
    return [[author(entries[0].by), step, t('request-history-modal.on'), when].filter(Boolean).join(' ')]
  })
}

export function creationLine({ bpm_history }: Request): string | undefined {
  const first = bpm_history?.[0]
  if (!first) return undefined
  const moment = dayjs(first.ts)
  return [
    t('request-history-modal.created-by'),
    getFullNameFromEmail(first.by) ?? t('request-history-modal.administration'),
    t('request-history-modal.on'),
    moment.format('DD/MM/YYYY'),
    t('request-history-modal.at'),
    moment.format('HH:mm:ss'),
  ].join(' ')
}
