import type { Request } from '@/core/types'
import { processOf } from '../rules/status'

/** How the steps of a request's kind are called; the first label of a step counts. */
export function stepLabels({ type }: Pick<Request, 'type'>): Map<string, string> {
  const labels = new Map<string, string>()
  const process = processOf(type)
  if (!process?.action_labels) console.error('No action labels for process', type)
  for (const { name, label } of process?.action_labels ?? []) if (!labels.has(name)) labels.set(name, label)
  return labels
}
