import { isItMe } from '@/core/people'
import type { Request } from '@/core/types'

type Owned = Pick<Request, 'employees_id' | 'status'>

/** A new request is open to whoever writes it; afterwards only its owner may change it, while nobody has decided. */
export const canEdit = (request: Owned): boolean =>
  !request.status || (request.status === 'pending' && isItMe(request.employees_id))
