/** A new record id as the backend makes them: the second of its making, then chance. */
export function mongoObjectId(): string {
  const seconds = Math.floor(Date.now() / 1000).toString(16)
  const random = crypto.getRandomValues(new Uint8Array(8))
  return seconds + [...random].map((byte) => byte.toString(16).padStart(2, '0')).join('')
}
