import { leaveSession } from './sessionSpan'

type Handler = (reason: { rejected: boolean }) => void

let handler: Handler = () => {}

/**
 * The backend has ended the session. The shell knows how to bring the user back to the sign-in screen; the
 * HTTP clients only notice.
 */
export const endSession: Handler = (reason) => {
  leaveSession()
  handler(reason)
}

export function whenSessionEnds(newHandler: Handler): void {
  handler = newHandler
}
