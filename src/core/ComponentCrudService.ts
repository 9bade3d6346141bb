import { callFailure } from './CallFailure'
import { addToAddress, componentHttp, type QueryParams } from './http'
import {
  receive,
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
    if (!isPost) return receive((await componentHttp.get<Item | Item[]>(address)).data)
    const { data } = await componentHttp.post<Item | Item[]>(addToAddress(address, { get: true }), params)
    return receiveList(data)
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
      const { data } = await componentHttp.post<Item | Item[]>(
        addToAddress(address, { get: true }),
        params ?? { ...listed, get: true },
      )
      console.log(`sucesfully retrieved ${this.entity}`)
      return receiveList(data)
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
  delete(id: string, _params?: QueryParams) {
    return componentHttp.delete<unknown>(`${recordAddress(this.entity, id)}/`)
  }

  private everybody() {
    return this.entity === 'employees' ? { all_employees: true } : {}
  }

  private async read<Reply>(address: string): Promise<Reply> {
    try {
      const { data } = await componentHttp.get<Reply>(address)
      console.log(`sucesfully retrieved ${this.entity}`)
      return data
    } catch (failure) {
      console.log(`Couldn't retrieve ${this.entity}`)
      throw callFailure(failure)
    }
  }
}
