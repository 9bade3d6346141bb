import { ComponentCrudService } from '@/core/ComponentCrudService'
import { recordPages } from '@/core/recordPages'
import { requestsPerPage } from '@/core/requestList'
import type { Request } from '@/core/types'
import type { ListQuery } from './listQuery'

const requests = new ComponentCrudService<Request>('requests')

const loadPage = (query: ListQuery, skip: number): Promise<Request[]> =>
  requests.list(
    null,
    {
      include_canceled: true,
      custom_filter: true,
      filter: JSON.stringify(query),
      filter_opts: JSON.stringify({ limit: requestsPerPage, ...(skip && { skip }) }),
      list: true,
      newMobileQuery: true,
    },
    true,
  )

/** The requests that a query finds. */
export const requestPages = (load = loadPage) =>
  recordPages<Request, ListQuery>((query, known) => load(query, known.length), requestsPerPage)
