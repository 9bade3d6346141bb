import { setTimeout as wait } from 'node:timers/promises'
import type { RequestHandler } from 'express'
import { makeMagicLink, type LinkTarget } from '../identity/magicLinks.ts'
import { growCompany } from '../sample/growCompany.ts'
import { sampleState } from '../sample/sampleState.ts'
import type { BackendState } from '../state.ts'
import { growTasks } from '../tasks/growTasks.ts'
import { ForcedAnswers, type ForcedAnswer } from './forcedAnswers.ts'

export interface ReceivedCall {
  method: string
  /** The path without its query and without a "/" at its end. */
  address: string
  query: Record<string, unknown>
  /** The body as it was read; of an uploaded file only its length. */
  body: unknown
}

/** A development server runs for days: only the latest calls are kept. */
const KEPT_CALLS = 2000

/** What tests and developers can make the backend do, and what they can ask it. */
export class Control {
  private readonly answers = new ForcedAnswers()
  private calls: ReceivedCall[] = []

  constructor(private readonly state: BackendState) {}

  /** Forces the answer of the next call, or calls, to an address such as "/api/requests". */
  answer(address: string, answer: ForcedAnswer): void {
    this.answers.add(address, answer)
  }

  /** Ends every session: the next call under the API is answered as one without a session. */
  endSessions(status: 206 | 422 = 206): void {
    this.state.sessions.clear()
    this.state.sessionOverStatus = status
  }

  /** Fills the first sample company up to this many people, who have been at work on each of the last days. */
  growCompany(people: number, daysAtWork?: number): void {
    growCompany(this.state.store, people, this.state.now(), daysAtWork)
  }

  /** Gives human resources of the first sample company this many tasks, in the place of all others. */
  growTasks(count: number): void {
    growTasks(this.state.store, count, this.state.now())
  }

  /** The calls received so far, oldest first; of one address when it is given. */
  received(address?: string): ReceivedCall[] {
    return address === undefined ? [...this.calls] : this.calls.filter((call) => call.address === address)
  }

  forgetReceived(): void {
    this.calls = []
  }

  /** The token of the last link "sent" to this address. */
  lastMagicLink(email: string): string | undefined {
    return this.state.magicLinks.findLast((link) => link.email === email)?.token
  }

  /** A link as the backend e-mails it about a request; a negative life makes one that has expired. */
  magicLink(email: string, target?: LinkTarget, lifeSeconds?: number): string {
    const account = this.state.accounts.get(email)
    if (!account) throw new Error(`Nobody has the address ${email}`)
    return makeMagicLink(this.state, account, target, lifeSeconds)
  }

  /** Back to the sample data, without sessions, forced answers and received calls. */
  reset(): void {
    Object.assign(this.state, sampleState(this.state.now))
    this.answers.clear()
    this.forgetReceived()
  }

  /** Notes every call and gives the forced answers; comes before the real addresses. */
  readonly handler: RequestHandler = async (request, response, next) => {
    const address = (request.baseUrl + request.path).replace(/(.)\/$/, '$1')
    const body: unknown = request.body
    this.calls.push({
      method: request.method,
      address,
      query: { ...request.query },
      body: Buffer.isBuffer(body) ? { length: body.length } : structuredClone(body),
    })
    if (this.calls.length > KEPT_CALLS) this.calls.shift()

    const forced = this.answers.take(request.method, address)
    if (!forced) return next()
    if (forced.delay) await wait(forced.delay)
    if (forced.drop === 'call') {
      request.socket.destroy()
    } else if (forced.drop === 'reply') {
      response.send = () => response.destroy()
      next()
    } else if (forced.status === undefined) {
      next()
    } else if (forced.body === undefined) {
      response.status(forced.status).end()
    } else {
      response.status(forced.status).json(forced.body)
    }
  }
}
