import { callFailure } from './CallFailure'
import { addToAddress, componentHttp, type QueryParams } from './http'
import {
  receiveFound,
  receiveList,
  receiveRecord,
  receiveStored,
  recordAddress,
  resourceAddress,
  updateBodyOf,
} from './resourceProtocol'
import type { BackendRecord } from './types'

/**
 * Reads and writes one resource of the backend for the newer views. Parameters are written into the address, so
 * records among them must be JSON texts already. Unlike `CrudService` it always sends an update, also an empty one.
 */
export class ComponentCrudService<Item extends BackendRecord = BackendRecord> {
  constructor(private readonly entity: string) {}

  async find(query: QueryParams, _projection?: unknown, isPost = false): Promise<Item | Item[]> {
    const params = { filter: JSON.stringify(query), ...query }
    const address = addToAddress(resourceAddress(this.entity), params)
    if (!isPost) return receiveFound(await this.read<Item | Item[]>(address))
    return receiveList(await this.readByPost<Item | Item[]>(addToAddress(address, { get: true }), params))
  }

  async list(
    _origin?: string | null,
    params?: QueryParams,
    isPost = false,
    addList: boolean | null = true,
  ): Promise<Item[]> {
    const listed = addList ? { list: true } : {}
    const address = addToAddress(resourceAddress(this.entity), listed)
    if (isPost) {
      const body = params ?? { ...listed, get: true }
      return receiveList(await this.readByPost<Item | Item[]>(addToAddress(address, { get: true }), body))
    }
    return receiveList(await this.read<Item | Item[]>(addToAddress(address, params ?? {})))
  }

  async detail(id: string, params: QueryParams = {}): Promise<Item> {
    const address = addToAddress(recordAddress(this.entity, id), {
      ...this.everybody(),
      ...(this.entity === 'users' && { all_users: true }),
      ...params,
    })
    return receiveRecord(await this.read<Item>(address))
  }

  async upsert(instance: Item, params: QueryParams = {}, _origin?: string): Promise<Item> {
    const body = await updateBodyOf(instance)
    const address = instance._id ? recordAddress(this.entity, instance._id) : resourceAddress(this.entity)
    const completed = addToAddress(address, { ...this.everybody(), ...params })
    try {
      const { data } = await componentHttp.request<Item>({
        method: instance._id ? 'put' : 'post',
        url: completed,
        data: body,
      })
      return await receiveStored(data, instance)
    } catch (error) {
      const failure = callFailure(error)
      console.log('error upserting!!', this.entity, instance._id, failure.message)
      throw failure
    }
  }

  /** The whole HTTP reply, as it came. */
  async delete(id: string, _params?: QueryParams) {
    try {
      return await componentHttp.delete<unknown>(`${recordAddress(this.entity, id)}/`)
    } catch (failure) {
      throw callFailure(failure)
    }
  }

  private everybody() {
    return this.entity === 'employees' ? { all_employees: true } : {}
  }

  private read<Reply>(address: string): Promise<Reply> {
    return this.answered(() => componentHttp.get<Reply>(address))
  }

  /** For queries that an address has no room for. */
  private readByPost<Reply>(address: string, body: object): Promise<Reply> {
    return this.answered(() => componentHttp.post<Reply>(address, body))
  }

  private async answered<Reply>(call: () => Promise<{ data: Reply }>): Promise<Reply> {
    try {
      const { data } = await call()
      console.log(`sucesfully retrieved ${this.entity}`)
      return data
    } catch (failure) {
      console.log(`Couldn't retrieve ${this.entity}`)
      throw callFailure(failure)
    }
  }
}
