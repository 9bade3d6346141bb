/** A record as it travels: plain JSON, dates as ISO texts that end in "Z". */
export interface StoredRecord {
  _id: string
  [field: string]: unknown
}

/** All records, by resource, in memory and in the order of their creation. */
export class Store {
  private readonly tables = new Map<string, Map<string, StoredRecord>>()
  private created = 0

  list(resource: string): StoredRecord[] {
    return [...this.table(resource).values()]
  }

  find(resource: string, id: unknown): StoredRecord | undefined {
    return typeof id === 'string' ? this.table(resource).get(id) : undefined
  }

  save(resource: string, record: StoredRecord): StoredRecord {
    this.table(resource).set(record._id, record)
    return record
  }

  remove(resource: string, id: string): StoredRecord | undefined {
    const record = this.find(resource, id)
    this.table(resource).delete(id)
    return record
  }

  newId(): string {
    this.created += 1
    const seconds = Math.floor(Date.now() / 1000).toString(16)
    return seconds + this.created.toString(16).padStart(16, '0')
  }

  private table(resource: string): Map<string, StoredRecord> {
    let table = this.tables.get(resource)
    if (!table) this.tables.set(resource, (table = new Map()))
    return table
  }
}

/** A field that holds one id or several, as a list. */
export function idList(value: unknown): string[] {
  if (value === undefined || value === null || value === '') return []
  return (Array.isArray(value) ? value : [value]).map(String)
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** A nested record of a record; empty when there is none. */
export function part(record: Record<string, unknown> | undefined, field: string): Record<string, unknown> {
  const value = record?.[field]
  return isRecord(value) ? value : {}
}

/** A nested list of records; empty when there is none. */
export function parts(record: Record<string, unknown> | undefined, field: string): Record<string, unknown>[] {
  const value = record?.[field]
  return Array.isArray(value) ? value.filter(isRecord) : []
}
