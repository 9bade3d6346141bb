import { CanceledError, type AxiosInstance, type InternalAxiosRequestConfig } from 'axios'
import { persistentStorage } from './persistentStorage'

/** One person's time in the app, or the time between two persons. */
interface Span {
  isSignedIn: boolean
  end: AbortController
}

// Whether a stored sign-in still counts is for the backend to say.
let current: Span = { isSignedIn: true, end: new AbortController() }

function begin(isSignedIn: boolean): void {
  const former = current
  current = { isSignedIn, end: new AbortController() }
  former.end.abort()
}

/** Somebody has signed in: nothing that the person before him has asked for may reach him. */
export const beginSession = (): void => begin(true)

/** Nobody is signed in any more. */
export function leaveSession(): void {
  if (current.isSignedIn) begin(false)
}

/** Aborted as soon as the present user has gone. For what outlasts a screen and is no call to the backend. */
export const sessionSignal = (): AbortSignal => current.end.signal

/** What is kept of a call until its answer arrives. */
interface Asker {
  span: Span
  companyID: string | null
  url?: string
  params?: unknown
  /** The caller has a signal of his own, so he wants to hear that his call came to nothing. */
  isWatched: boolean
}

declare module 'axios' {
  interface AxiosRequestConfig {
    asker?: Asker
  }
}

/** Also lists and time accounts that are asked for with a long text. */
const reads = ({ method, url = '' }: InternalAxiosRequestConfig) =>
  method === 'get' || /[?&]get=true\b|\/quadrant(\?|$)/.test(url)

/** For what nobody is left to hear. */
export const never = (): Promise<never> => new Promise(() => {})

/** Whether the one who has asked is still signed in; only then does his call say anything about the session. */
export const isOfPresentUser = ({ asker }: InternalAxiosRequestConfig): boolean =>
  !asker || (asker.span === current && current.isSignedIn)

/**
 * Lets no answer and no failure outlive the person or the company that it was for. After another person has come, the
 * call never ends: its screen is gone. After a change of company, what was to be read is asked for again, and what
 * was to be saved tells its outcome, for the user who waits for it is still there.
 *
 * `belongs` tells the calls of a session from those by which one begins or ends, which look after themselves.
 * `complete` adds what the client tells with every call, and hears it again when the call is repeated.
 */
export function keepToSession(
  client: AxiosInstance,
  belongs: (config: InternalAxiosRequestConfig) => boolean,
  complete: (config: InternalAxiosRequestConfig, companyID: string | null) => void,
): void {
  client.interceptors.request.use((config) => {
    const companyID = persistentStorage.get('companyID')
    if (belongs(config)) {
      const { url, params, signal } = config
      config.asker = { span: current, companyID, url, params, isWatched: Boolean(signal) }
      // Frees the way for the next person's calls; what is being saved has to arrive all the same.
      if (reads(config)) config.signal ??= current.end.signal
    }
    complete(config, companyID)
    return config
  })

  /** What takes the place of an answer that came too late. */
  function replaced(config: InternalAxiosRequestConfig | undefined): Promise<never> | undefined {
    const asker = config?.asker
    if (!config || !asker) return undefined
    if (asker.span !== current) {
      return asker.isWatched ? Promise.reject(new CanceledError('The user has gone')) : never()
    }
    if (asker.isWatched || !reads(config) || asker.companyID === persistentStorage.get('companyID')) return
    const { url, params } = asker
    return client.request({ ...config, url, params, signal: undefined })
  }

  client.interceptors.response.use(
    (response) => replaced(response.config) ?? response,
    (failure: { config?: InternalAxiosRequestConfig }) => {
      const instead = replaced(failure.config)
      if (instead) return instead
      throw failure
    },
  )
}
