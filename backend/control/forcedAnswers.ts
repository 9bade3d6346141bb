/** An answer that the next call to an address gets in place of the real one. */
export interface ForcedAnswer {
  /** Only calls of this method; all when missing. */
  method?: string
  /** Without a status the call is really carried out, after the delay. */
  status?: number
  /** Without a body the answer is empty. */
  body?: unknown
  /** Cuts the connection: before the call is carried out, or after it, so that only the reply is lost. */
  drop?: 'call' | 'reply'
  /** Milliseconds to wait first. */
  delay?: number
  /** How many calls get this answer: 1 when missing. */
  times?: number | 'always'
}

interface WaitingAnswer extends ForcedAnswer {
  address: string
  left: number
}

/** The answers that tests have laid down, by address. The latest one for an address goes first. */
export class ForcedAnswers {
  private waiting: WaitingAnswer[] = []

  /** `address` is the path without its query; one that ends in "*" also covers everything that begins so. */
  add(address: string, answer: ForcedAnswer): void {
    const left = answer.times === 'always' ? Number.POSITIVE_INFINITY : (answer.times ?? 1)
    this.waiting.unshift({ ...answer, address, left })
  }

  take(method: string, path: string): ForcedAnswer | undefined {
    const answer = this.waiting.find((one) => covers(one, method, path))
    if (!answer) return undefined
    answer.left -= 1
    this.waiting = this.waiting.filter(({ left }) => left > 0)
    return answer
  }

  clear(): void {
    this.waiting = []
  }
}

function covers(answer: WaitingAnswer, method: string, path: string): boolean {
  if (answer.method && answer.method.toUpperCase() !== method) return false
  const { address } = answer
  return address.endsWith('*') ? path.startsWith(address.slice(0, -1)) : path === address
}

/** The answers that a sign-in address can give, ready to be forced. */
export const signInAnswers = {
  secondFactorNeeded: { status: 206, body: { error: '2FA_auth_needed' } },
  refused: { status: 401, body: { err: 'unauthorized' } },
  sessionOver: { status: 422, body: { error: 'session_over' } },
  serverError: { status: 500, body: { err: 'server_error' } },
  noBody: { status: 200 },
  noNetwork: { drop: 'call' },
} as const satisfies Record<string, ForcedAnswer>
