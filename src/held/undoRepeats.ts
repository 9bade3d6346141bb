import { isFields, isSame, type Fields } from './carryEdits'

/**
 * A web view sends a call again when the connection breaks before its answer. A change to a list tells places, so that made
 * twice it adds an entry twice, or takes out the next one, too. Puts such lists of a reply back as they were sent; true when
 * there were any.
 */
export async function undoRepeats(before: unknown, sent: unknown, reply: Fields): Promise<boolean> {
  if (!isFields(before) || !isFields(sent)) return false
  let isRepeated = false
  for (const [key, meant] of Object.entries(sent)) {
    const [former, stored] = [before[key], reply[key]]
    if (isSame(former, meant) || isSame(meant, stored)) continue
    if (isFields(stored)) isRepeated = (await undoRepeats(former, meant, stored)) || isRepeated
    else if (Array.isArray(former) && Array.isArray(meant) && Array.isArray(stored)) {
      const { changedTwice } = await import('@/core/delta')
      if (!isSame(changedTwice(former, meant), stored)) continue
      reply[key] = meant
      isRepeated = true
    }
  }
  return isRepeated
}
