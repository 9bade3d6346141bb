import { appStore } from '@/core/appStore'
import type { Request } from '@/core/types'

type Owned = Pick<Request, 'employees_id' | 'status'>

/** Whether the request is that of the employee who looks at it. */
export const isMyself = ({ employees_id }: Owned): boolean =>
  Boolean(employees_id) && employees_id === appStore.state.employee._id

/** A new request is open to whoever writes it; afterwards only its owner may change it, while nobody has decided. */
export const canEdit = (request: Owned): boolean =>
  !request.status || (request.status === 'pending' && isMyself(request))
