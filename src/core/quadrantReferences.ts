import type { QuadrantAggregation, QuadrantEvent, QuadrantWarning } from '@/quadrant/types'

/**
 * The backend writes each event and warning of an account once and refers to it by key. Puts the records in
 * place of the keys that an aggregation lists; an unknown key leaves a null.
 */
export function resolveReferences(
  aggregation: QuadrantAggregation,
  eventOf: (key: string) => QuadrantEvent | null,
  warningOf: (key: string) => QuadrantWarning | null,
): void {
  const keys = aggregation as unknown as { events?: string[]; warnings?: string[] }
  if (keys.events) aggregation.events = keys.events.map(eventOf) as QuadrantEvent[]
  if (keys.warnings) aggregation.warnings = keys.warnings.map(warningOf) as QuadrantWarning[]
}
