import type { RouteLocationNormalized } from 'vue-router'
import { clone } from '@/core/dates'

/** The screen from which a task was opened; its way back depends on it. */
export const previousState: { Name?: string; Params?: Record<string, unknown>; URL?: string } = {}

export function recordPreviousState(from: RouteLocationNormalized): true {
  previousState.Name = from.name?.toString()
  previousState.Params = clone(from.params)
  previousState.URL = from.fullPath
  return true
}
