import axios, {
  AxiosError,
  type AxiosAdapter,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios'
import { isIOS } from '@/platform/device'
import { endSession } from './sessionEnd'
import { isOfPresentUser, keepToSession, never } from './sessionSpan'
import { deviceOffsetInHours, guessedTimeZone } from './timeZone'

export type QueryParams = Record<string, unknown>

/** Keys of this form are a list's own bookkeeping and never leave the phone. */
const withoutBookkeeping = (key: string, value: unknown) => (key.startsWith('$$') ? undefined : value)

/** A value as an address carries it, before its signs are escaped. */
export const textOf = (value: unknown): string => {
  if (value instanceof Date) return value.toISOString()
  return typeof value === 'object' ? JSON.stringify(value, withoutBookkeeping) : String(value)
}

/** A list gives its key once per item, a record travels as JSON text, nothing is left out. */
export function serializeParams(params: QueryParams): string {
  const pairs: string[] = []
  for (const [key, value] of Object.entries(params)) {
    for (const item of Array.isArray(value) ? value : [value]) {
      if (item === null || item === undefined) continue
      pairs.push(`${encodeURIComponent(key)}=${encodeURIComponent(textOf(item))}`)
    }
  }
  return pairs.join('&')
}

/**
 * Everything under the API base needs a session; the sign-in calls at the root read their own answers. Told by the
 * path, for the host can change between call and answer, and files come from another than records.
 */
const isApiCall = (config: InternalAxiosRequestConfig): boolean =>
  Boolean(config.url?.split('?')[0].includes('/api/'))

const sessionEndedError = (response: AxiosResponse) =>
  new AxiosError('The session has ended', 'SESSION_ENDED', response.config, response.request, response)

/** Milliseconds for which an answer, or more of it, is awaited; a file takes its time to go out. */
const patience = { text: 60_000, file: 300_000 }

/**
 * On a phone, calls go through native code, out of reach of the client's own `timeout`, and on a dead line may never end: the
 * screen that waits for one would stay locked. A long list may take its time, as long as more of it comes.
 */
const sendInTime: AxiosAdapter = (config) => {
  const send = axios.getAdapter(axios.defaults.adapter)
  // What is read, iOS ends by itself, and hands over in one piece: here a long list would seem to have stopped.
  if (config.method === 'get' && isIOS()) return send(config)
  const isFile = config.data instanceof FormData || config.data instanceof Blob
  const longest = config.timeout || patience[isFile ? 'file' : 'text']
  return new Promise((resolve, reject) => {
    let timer: ReturnType<typeof setTimeout>
    function wait() {
      clearTimeout(timer)
      timer = setTimeout(
        () => reject(new AxiosError('No answer has come in time', AxiosError.ETIMEDOUT, config)),
        longest,
      )
    }
    wait()
    void send({ ...config, onDownloadProgress: wait })
      .then(resolve, reject)
      .finally(() => clearTimeout(timer))
  })
}

/** The HTTP client of the classic screens. */
export const http = axios.create({
  adapter: sendInTime,
  withCredentials: true,
  headers: { common: { Accept: '*/*', 'x-requested-with': 'XMLHttpRequest' } },
  paramsSerializer: { serialize: serializeParams },
  transformRequest: [
    (data: unknown, headers) => {
      if (data === undefined || data === null || typeof data === 'string') return data
      if (data instanceof FormData || data instanceof Blob) return data
      headers.setContentType('application/json', false)
      return JSON.stringify(data, withoutBookkeeping)
    },
  ],
})

keepToSession(http, isApiCall, (config, company) => {
  const url = config.url ?? ''
  if (!company || (!url.includes('api') && !url.includes('files'))) return
  const [, query] = url.split('?')
  const inAddress = new URLSearchParams(query)
  const params = (config.params ?? {}) as QueryParams
  const completed = { ...params }
  if (!inAddress.get('companies_id') && !params.companies_id) completed.companies_id = company
  if (!inAddress.get('origin') && !params.origin) completed.origin = 'mobile'
  config.params = completed
})

http.interceptors.response.use(
  (response) => {
    if (response.status !== 206 || response.config.url?.split('?')[0].endsWith('/login')) return response
    if (isOfPresentUser(response.config)) endSession({ rejected: false })
    // Taken as a success, the answer would pass for the saved record.
    if (isApiCall(response.config)) throw sessionEndedError(response)
    return response
  },
  (failure: AxiosError) => {
    if (failure.response?.status !== 422) throw failure
    if (!failure.config || isOfPresentUser(failure.config)) endSession({ rejected: true })
    if (failure.config?.asker?.isWatched) throw failure
    // The screen that asked is gone; nobody is left to be told.
    return never()
  },
)

/** Adds to an address what it does not hold yet; a key may travel with several values. */
export function addToAddress(address: string, params: QueryParams): string {
  const [path, query = ''] = address.split('?')
  const pairs = new URLSearchParams(query)
  for (const [key, value] of Object.entries(params)) {
    for (const item of Array.isArray(value) ? value : [value]) {
      if (item === undefined || item === null) continue
      const text = textOf(item)
      if (!pairs.getAll(key).includes(text)) pairs.append(key, text)
    }
  }
  const completed = pairs.toString()
  return completed ? `${path}?${completed}` : path
}

/** The HTTP client of the newer views. */
export const componentHttp = axios.create({ adapter: sendInTime, withCredentials: true })

keepToSession(componentHttp, isApiCall, (config, company) => {
  config.url = addToAddress(config.url ?? '', {
    timezone: guessedTimeZone(),
    offset: deviceOffsetInHours(),
    origin: 'mobile',
    companies_id: company ?? '',
  })
})

componentHttp.interceptors.response.use(
  (response) => {
    if (response.status !== 206 || !isApiCall(response.config)) return response
    if (isOfPresentUser(response.config)) endSession({ rejected: false })
    throw sessionEndedError(response)
  },
  (failure: AxiosError<{ err?: unknown } | undefined>) => {
    const reply = failure.response?.data
    const reason = reply && typeof reply === 'object' ? reply.err : undefined
    console.log('Error in response', failure.response?.status, reason ?? '')
    throw failure
  },
)
