import { Query } from 'mingo'
import { Refusal } from '../httpErrors.ts'
import type { StoredRecord } from '../store.ts'
import { structured, type Params } from './params.ts'

/** The records that the call's `filter` keeps, cut to the page that its `filter_opts` name. */
export function queryList(records: StoredRecord[], params: Params): StoredRecord[] {
  const filter = structured(params, 'filter')
  const page = structured(params, 'filter_opts')
  const kept = filter ? records.filter(matcher(filter)) : records
  const skip = Number(page?.skip ?? 0)
  const limit = Number(page?.limit ?? 0)
  return kept.slice(skip, limit > 0 ? skip + limit : undefined)
}

function matcher(filter: Record<string, unknown>): (record: StoredRecord) => boolean {
  try {
    const query = new Query(filter, { scriptEnabled: false })
    return (record) => query.test(record)
  } catch (error) {
    throw new Refusal(400, { err: 'bad_filter', reason: String(error) })
  }
}

/**
 * The inbox of the newer views filters by the words of its own form. Its period is meant for the dates that
 * the backend writes on every request, and its subtypes narrow only the kinds that they belong to.
 */
export function readInboxFilter(params: Params): Params {
  const filter = structured(params, 'filter')
  if (!filter) return params
  const { start, end, subtype, ...rest } = filter
  return {
    ...params,
    filter: {
      ...rest,
      ...(start !== undefined && { startDate: start }),
      ...(end !== undefined && { endDate: end }),
      ...(subtype !== undefined && { $or: [{ type: { $nin: ['expense', 'form'] } }, { subtype }] }),
    },
  }
}
