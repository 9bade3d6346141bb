import dayjs from 'dayjs'
import type { Request } from '@/core/types'
import { stepLabels } from '../history/stepLabels'

export interface HistoryStep {
  author: string
  label: string
  date: string
}

/** What happened to a request, the latest first; steps without a name for people are left out. */
export function historySteps(request: Request): HistoryStep[] {
  const labels = stepLabels(request)
  const steps = new Map<string, HistoryStep>()
  for (const { action, by: author = '', ts } of request.bpm_history ?? []) {
    const label = labels.get(action?.name ?? '')
    if (!label) continue
    const date = dayjs(ts).format('DD/MM/YYYY HH:mm:ss')
    // The backend may note one step several times.
    const key = [label, author, date].join('|')
    if (!steps.has(key)) steps.set(key, { author, label, date })
  }
  return [...steps.values()].reverse()
}
