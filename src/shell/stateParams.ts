import type { RouteLocation, RouteLocationNormalizedLoaded } from 'vue-router'
import type { StateParams } from '@/core/navigation'

/** Values handed to a screen that its address cannot hold, by the screen's name. */
const inMemory = new Map<string, StateParams>()

/** What was fetched before the current screen opened. */
let resolved: StateParams = {}

export const keepResolved = (values: StateParams): void => {
  resolved = values
}

/** Between sessions: the next user's screens open with what is his. */
export function forgetParams(): void {
  inMemory.clear()
  resolved = {}
}

/** Splits what a screen is opened with into what its address holds and what stays in memory. */
export function locationOf(name: string, params: StateParams, query: StateParams, declared: StateParams) {
  const path: Record<string, string> = {}
  const search: Record<string, string> = {}
  const kept: StateParams = {}
  for (const [key, value] of Object.entries(params)) {
    if (value === null || value === undefined) continue
    if (key in query) search[key] = JSON.stringify(value)
    else if (key in declared) kept[key] = value
    else path[key] = String(value)
  }
  inMemory.set(name, kept)
  return { name, params: path, query: search }
}

function readJson(text: unknown): unknown {
  try {
    return JSON.parse(String(text))
  } catch {
    return null
  }
}

/** What an address says by itself. */
export function addressParams({ meta, query, params }: RouteLocation): StateParams {
  const search = Object.entries(query)
    .filter(([key]) => key in (meta.route?.query ?? {}))
    .map(([key, text]) => [key, readJson(text)])
  return { ...Object.fromEntries(search), ...params }
}

/** Everything the current screen was opened with, defaults and its request included. */
export function paramsOf(route: RouteLocationNormalizedLoaded): StateParams {
  const declared = route.meta.route
  return {
    ...declared?.query,
    ...declared?.params,
    ...inMemory.get(String(route.name)),
    ...addressParams(route),
    ...(declared?.fetch && resolved),
  }
}
