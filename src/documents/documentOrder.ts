import type { DocumentEntry } from '@/core/types'
import { readDate } from '@/quadrant/time'

const timeOf = ({ date }: Pick<DocumentEntry, 'date'>): number => readDate(date)?.getTime() ?? -Infinity

/** Those of one day stay as they were, and those without one come last. */
export function newestFirst<Document extends Pick<DocumentEntry, 'date'>>(
  documents: readonly Document[] = [],
): Document[] {
  const times = new Map(documents.map((document) => [document, timeOf(document)]))
  // The difference of two that have none is no number, by which nothing could be sorted.
  return [...documents].sort((one, other) => times.get(other)! - times.get(one)! || 0)
}
