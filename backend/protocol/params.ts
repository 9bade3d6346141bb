import type { Request } from 'express'
import { Refusal } from '../httpErrors.ts'
import { isRecord } from '../store.ts'

/** A call's parameters: texts from its address, or values of any kind from the body of a list sent by POST. */
export type Params = Record<string, unknown>

export function paramsOf(request: Request): Params {
  const isListByPost = request.method === 'POST' && text(request.query, 'get') === 'true'
  return { ...request.query, ...(isListByPost && isRecord(request.body) ? request.body : {}) }
}

/** A key that travels twice counts with its last value: the app's own comes after the caller's. */
export function text(params: Params, name: string): string | undefined {
  const value = params[name]
  const last: unknown = Array.isArray(value) ? value.at(-1) : value
  return last === undefined || last === null || last === '' ? undefined : String(last)
}

export function isOn(params: Params, name: string): boolean {
  return text(params, name) === 'true'
}

/** A structured value, sent as JSON text in an address and as it is in a body. */
export function structured(params: Params, name: string): Record<string, unknown> | undefined {
  const value = params[name]
  if (isRecord(value)) return value
  const json = text(params, name)
  if (json === undefined) return undefined
  try {
    const parsed: unknown = JSON.parse(json)
    if (isRecord(parsed)) return parsed
  } catch {
    // Refused below, like JSON that is no record.
  }
  throw new Refusal(400, { err: 'bad_parameter', name })
}
