import { ref, watch } from 'vue'
import type { RequestComment } from '@/core/types'
import { keptText } from '@/held/keptText'

interface Sending {
  /** What the conversation is about, so that an unsent comment is found again after the end of the session. */
  holderId: string | undefined
  /** The comment as this generation of screens stores it. */
  write(message: string): RequestComment
  /** Adds the comment with `withComment` and saves it; false when that has failed. */
  add(comment: RequestComment): unknown
}

/** The field below a conversation. What could not be sent stays in it. */
export function useCommentField({ holderId, write, add }: Sending) {
  const text = keptText(`comment ${holderId}`)
  const isSending = ref(false)
  /** Perhaps only the answer has got lost: the next try sends the very same comment, which is then found. */
  let unsure: RequestComment | undefined

  async function send(message: string): Promise<void> {
    // The second of two quick taps comes before the button is disabled.
    if (isSending.value) return
    isSending.value = true
    /** What follows the sent words, as long as these stand; otherwise all of it is another comment. */
    let goesOn = true
    const unwatch = watch(text, (typed) => (goesOn &&= typed.startsWith(message)), { flush: 'sync' })
    try {
      if (unsure?.message !== message) unsure = write(message)
      if ((await add(unsure)) === false) return
      unsure = undefined
      if (goesOn) text.value = text.value.slice(message.length).trimStart()
    } finally {
      unwatch()
      isSending.value = false
    }
  }

  return { text, isSending, send }
}

const isSame = (one: RequestComment, other: RequestComment) =>
  one.message === other.message &&
  one.user === other.user &&
  new Date(one.date).getTime() === new Date(other.date).getTime()

/** The conversation with the comment at its end, unless an earlier try has brought it there. */
export const withComment = (
  comments: readonly RequestComment[] | null | undefined,
  comment: RequestComment,
): RequestComment[] => {
  const stored = comments ?? []
  return stored.some((one) => isSame(one, comment)) ? [...stored] : [...stored, comment]
}
