import { CallFailure, callFailure } from './CallFailure'
import { http, type QueryParams } from './http'
import {
  isUpdate,
  receiveFound,
  receiveList,
  receiveRecord,
  receiveStored,
  recordAddress,
  refusePage,
  resourceAddress,
  updateBodyOf,
} from './resourceProtocol'
import { deviceOffsetInHours, guessedTimeZone } from './timeZone'
import type { BackendRecord } from './types'

/** What every call of the classic screens tells about the phone. */
export const commonQueryParams = (origin = 'mobile') => ({
  origin,
  offset: deviceOffsetInHours(),
  timezone: guessedTimeZone(),
})

/** Reads and writes one resource of the backend for the classic screens. */
export class CrudService<Item extends BackendRecord = BackendRecord> {
  constructor(
    private readonly entity: string,
    private readonly endpoint?: string,
  ) {}

  /** What the backend sends for a document-store query: a list or one record. */
  async find(query?: object, _projection?: unknown, params: QueryParams = {}, origin?: string) {
    const filter = query && JSON.stringify(query)
    const reply = await this.read<Item | Item[]>(resourceAddress(this.entity, this.endpoint), {
      ...params,
      ...commonQueryParams(origin),
      filter,
    })
    return receiveFound(reply)
  }

  /** With a signal the caller can give the call up; it then fails, also when its user has gone. */
  async list(
    params: QueryParams = {},
    origin = 'mobile',
    isPost = false,
    signal?: AbortSignal,
  ): Promise<Item[]> {
    const address = resourceAddress(this.entity, this.endpoint)
    const common = { ...params, ...commonQueryParams(origin) }
    if (!isPost) return receiveList(await this.read<Item | Item[]>(address, common, signal))
    try {
      const { data } = await http.post<Item | Item[]>(
        `${address}?origin=${encodeURIComponent(origin)}&get=true`,
        common,
        { signal },
      )
      return await receiveList(data)
    } catch (failure) {
      throw callFailure(failure)
    }
  }

  async detail(id: string, params: QueryParams = {}, origin?: string): Promise<Item> {
    const reply = await this.read<Item>(recordAddress(this.entity, id, this.endpoint), {
      ...params,
      ...commonQueryParams(origin),
      include_canceled: true,
    })
    return receiveRecord(reply)
  }

  /**
   * Creates the record, or sends what changed in it since it was received. A plain save of an unchanged record
   * makes no call and fails as "unchanged", which is no error for most callers.
   */
  async upsert(instance: Item, params: QueryParams = {}, origin?: string): Promise<Item> {
    return receiveStored(await this.send(instance, params, origin), instance)
  }

  /** For what the backend only has to hear of: it may answer with anything, but for the web page of a Wi-Fi sign-in. */
  async tell(instance: Item): Promise<void> {
    refusePage(await this.send(instance))
  }

  private async send(instance: Item, params: QueryParams = {}, origin?: string): Promise<Item> {
    const query: QueryParams = { ...params, ...commonQueryParams(origin) }
    // A request is saved under its own company, whichever is active.
    if (this.entity === 'requests' && instance.companies_id) query.companies_id = instance.companies_id

    const body = await updateBodyOf(instance)
    if (isUpdate(body) && Object.keys(body._patch).length === 0 && query.action === 'save') {
      console.log('no need to post, nothing changed...')
      throw new CallFailure('unchanged')
    }
    try {
      const { data } = instance._id
        ? await http.put<Item>(recordAddress(this.entity, instance._id, this.endpoint), body, {
            params: query,
          })
        : await http.post<Item>(resourceAddress(this.entity, this.endpoint), body, { params: query })
      return data
    } catch (error) {
      const failure = callFailure(error)
      console.log(`Error upserting ${this.entity} ${instance._id ?? ''}`, failure.message)
      throw failure
    }
  }

  async delete(id: string, params: QueryParams = {}, origin?: string): Promise<unknown> {
    try {
      const { data } = await http.delete<unknown>(recordAddress(this.entity, id, this.endpoint), {
        params: { ...params, ...commonQueryParams(origin) },
      })
      console.log(`sucesfully deleted ${this.entity} ${id}`)
      return data
    } catch (failure) {
      console.log(`Couldn't retrieve ${this.entity} ${id}`)
      throw callFailure(failure)
    }
  }

  private async read<Reply>(address: string, params: QueryParams, signal?: AbortSignal): Promise<Reply> {
    try {
      const { data } = await http.get<Reply>(address, { params, signal })
      console.log(`sucesfully retrieved ${this.entity}`)
      return data
    } catch (failure) {
      console.log(`Couldn't retrieve ${this.entity}`)
      throw callFailure(failure)
    }
  }
}
