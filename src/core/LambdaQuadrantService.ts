import type { AxiosInstance } from 'axios'
import { resolve_references } from '@/quadrant/reduction/references'
import { records_of } from '@/quadrant/wallClock'
import type { QuadrantAggregation, QuadrantFilter, QuadrantResult } from '@/quadrant/types'
import { httpEndpoint } from './backendAddress'
import { inferTypes } from './dates'
import { componentHttp, http } from './http'
import { guessedTimeZone } from './timeZone'

/** The dates may also be values of the date library: what counts is the text that they travel as. */
export type BackendQuadrantFilter = Omit<QuadrantFilter, 'dates'> & {
  dates: { $gte: unknown; $lte: unknown }
}

/** Time accounts computed by the backend, for the classic screens. */
export const LambdaQuadrantService = {
  get: (filter: BackendQuadrantFilter): Promise<QuadrantResult> => askBackend(http, filter),
  /**
   * The reply unread, for whoever reads that of a whole company beside the screen: even to take over its bytes here would
   * hold the screen up. On a phone it has left the web view, and comes back read whatever was asked for.
   */
  getUnread: async (filter: BackendQuadrantFilter): Promise<unknown> =>
    (await http.post<unknown>(accountAddress(), JSON.stringify(filter), { ...asJson, responseType: 'blob' }))
      .data,
}

/** The same for the newer views. */
export async function fetchQuadrant(filter: BackendQuadrantFilter): Promise<QuadrantResult> {
  try {
    return await askBackend(componentHttp, filter)
  } catch (error) {
    console.error('Error fetching quadrant:', error)
    throw error
  }
}

/** What is asked is written here: the client would first copy the names of a whole company one by one. */
const asJson = { headers: { 'Content-Type': 'application/json' } }

function accountAddress(): string {
  const timezone = guessedTimeZone()
  return `${httpEndpoint()}/quadrant${timezone ? `?timezone=${timezone}` : ''}`
}

async function askBackend(client: AxiosInstance, filter: BackendQuadrantFilter): Promise<QuadrantResult> {
  filter.front_mode = true
  const { data } = await client.post<QuadrantResult>(accountAddress(), JSON.stringify(filter), asJson)
  return withRecords(inferTypes(data))
}

/** Puts the event and warning records back wherever the reply has their keys; `ref_map` stays for the calendars. */
function withRecords(result: QuadrantResult): QuadrantResult {
  if (!result?.ref_map) throw new Error('The backend sent no time account')
  // A calendar's reply holds the events and nothing else.
  const { events = {}, warnings = {} } = result.ref_map
  for (const [key, event] of Object.entries(events)) {
    if (event) Object.assign(event, { startDate: event.start, endDate: event.end })
    else delete events[key]
  }
  const days = Object.values(result.days ?? {})
  const periods = Object.values(result.period ?? {})
  const dimensions = Object.values(result.dimension ?? {})
  if (result.workers) result.workers = records_of(result.workers)
  const holders = [...(result.workers ?? []), ...records_of(result.dimension_array)].flatMap(withItsDays)
  for (const aggregation of [result.totals, ...days, ...periods, ...dimensions, ...holders]) {
    if (!aggregation) continue
    resolve_references(
      aggregation,
      (key) => events[key] ?? null,
      (key) => warnings[key] ?? null,
    )
    if (aggregation.events) aggregation.events = records_of(aggregation.events)
    if (aggregation.warnings) aggregation.warnings = records_of(aggregation.warnings)
  }
  return result
}

const withItsDays = (holder: QuadrantAggregation): QuadrantAggregation[] => [
  holder,
  ...Object.values(holder.days ?? {}),
  ...Object.values(holder.period ?? {}),
]
