import { httpEndpoint } from './backendAddress'
import { mendRow } from './brokenLists'
import { CallFailure, callFailure } from './CallFailure'
import { commonQueryParams } from './CrudService'
import { http } from './http'
import type { MasterTables } from './types'

type TableName = keyof MasterTables

/** A damaged row or table costs itself; an answer that is none must not pass for empty tables. */
function readTables<Name extends TableName>(reply: unknown, names: Name[]): Pick<MasterTables, Name> {
  const tables = (reply ?? {}) as Record<string, unknown>
  if (!names.some((name) => Array.isArray(tables[name]))) throw new CallFailure('nonsense')
  const rowsOf = (table: unknown) => {
    const rows = Array.isArray(table) ? table.filter((row) => typeof row === 'object' && row !== null) : []
    rows.forEach(mendRow)
    return rows as object[]
  }
  return Object.fromEntries(names.map((name) => [name, rowsOf(tables[name])])) as unknown as Pick<
    MasterTables,
    Name
  >
}

/** The backend's code lists, by name. */
export const MasterDataService = {
  async get<Name extends TableName>(
    types: Name | readonly Name[],
    signal?: AbortSignal,
  ): Promise<Pick<MasterTables, Name>> {
    const single = typeof types === 'string' ? encodeURIComponent(types) : ''
    try {
      const { data } = await http.get<Pick<MasterTables, Name>>(`${httpEndpoint()}/master_data/${single}`, {
        params: { types, ...commonQueryParams() },
        signal,
      })
      console.log('sucessfully retrieved master data', String(types))
      return readTables(data, [types].flat() as Name[])
    } catch (failure) {
      console.log("Couldn't retrieve master data", String(types))
      throw callFailure(failure)
    }
  },
}
