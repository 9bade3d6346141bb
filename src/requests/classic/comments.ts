import dayjs from 'dayjs'
import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import type { Employee, Request, RequestComment } from '@/core/types'
import { withComment } from '../comments/commentField'
import { commentMoment } from '../comments/commentMoment'
import type { Bubble } from '../comments/ConversationList.vue'

/** A comment as the classic screens store it. */
const commentOf = (message: string, { email, firstName, lastName }: Partial<Employee>): RequestComment => ({
  message,
  user: email,
  firstName,
  lastName,
  role: 'employee',
  date: new Date(),
})

/** Whoever writes from the classic screens stands on the right, for every reader. */
export const bubblesOf = (request: Request | undefined): Bubble[] =>
  (request?.data?.comments ?? []).map((comment) => ({
    message: comment.message,
    signature: `${[comment.firstName ?? comment.user, comment.lastName].filter(Boolean).join(' ')} - ${dayjs(
      commentMoment(comment),
    ).format('DD/MM/YYYY HH:mm')}`,
    isOwn: comment.role === 'employee',
  }))

export const ownComment = (message: string): RequestComment =>
  commentOf(message, { email: persistentStorage.get('userEmail') ?? undefined, ...rootScope.employee })

export const addComment = (comment: RequestComment) => (request: Request) => {
  const data = (request.data ??= {})
  data.comments = withComment(data.comments, comment)
}
