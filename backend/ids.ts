import { createHash } from 'node:crypto'

/** The same name always gets the same id, so a test or a link may name a sample record without looking it up. */
export function idOf(name: string): string {
  return createHash('md5').update(name).digest('hex').slice(0, 24)
}

/** A whole number from 0 to below `limit`, spread evenly over names and the same at every start. */
export function pick(name: string, limit: number): number {
  return Number.parseInt(createHash('md5').update(name).digest('hex').slice(0, 8), 16) % limit
}
