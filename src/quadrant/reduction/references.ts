import type { QuadrantAggregation, QuadrantEvent, QuadrantWarning } from '../types'

/**
 * The backend writes each event and warning of an account once and refers to it by key. Puts the records in
 * place of the keys that an aggregation lists; an unknown key leaves a null.
 */
export function resolve_references(
  aggregation: QuadrantAggregation,
  event_of: (key: string) => QuadrantEvent | null,
  warning_of: (key: string) => QuadrantWarning | null,
): void {
  const keys = aggregation as unknown as { events?: string[]; warnings?: string[] }
  if (Array.isArray(keys.events)) aggregation.events = keys.events.map(event_of) as QuadrantEvent[]
  if (Array.isArray(keys.warnings)) aggregation.warnings = keys.warnings.map(warning_of) as QuadrantWarning[]
}
