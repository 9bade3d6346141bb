import { isItMe } from '@/core/people'
import type { Request } from '@/core/types'

type Owned = Pick<Request, 'employees_id' | 'status'>

/** Whether the request is that of whoever looks at it, also one filed in a related company: nobody decides on his own. */
export const isMyself = ({ employees_id }: Owned): boolean => isItMe(employees_id)

/** A new request is open to whoever writes it; afterwards only its owner may change it, while nobody has decided. */
export const canEdit = (request: Owned): boolean =>
  !request.status || (request.status === 'pending' && isMyself(request))
