import type { Request } from '@/core/types'
import type { Save } from './holdRequest'

type Changes<Held extends Request> = Save<Held>['changes']

/** The user has seen what stands in the way and wants the request stored all the same. */
export const forced =
  <Held extends Request>(changes?: Changes<Held>): Changes<Held> =>
  (request) => {
    changes?.(request)
    request.force_conflict = true
  }
