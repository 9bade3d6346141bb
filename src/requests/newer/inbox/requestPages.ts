import { ComponentCrudService } from '@/core/ComponentCrudService'
import { recordPages } from '@/core/recordPages'
import { requestsPerPage } from '@/core/requestList'
import type { Request } from '@/core/types'
import type { ListQuery } from './listQuery'

const requests = new ComponentCrudService<Request>('requests')

const listRequests = (query: object, options: object): Promise<Request[]> =>
  requests.list(
    null,
    {
      include_canceled: true,
      custom_filter: true,
      filter: JSON.stringify(query),
      filter_opts: JSON.stringify(options),
      list: true,
      newMobileQuery: true,
    },
    true,
  )

const loadPage = (query: ListQuery, skip: number) =>
  listRequests(query, { limit: requestsPerPage, ...(skip && { skip }) })

/** How some of the listed requests stand now, in the form in which the list has them. */
export const readListed = (ids: readonly string[]) =>
  listRequests({ _id: { $in: ids } }, { limit: ids.length })

/** The requests that a query finds. */
export const requestPages = (load = loadPage) =>
  recordPages<Request, ListQuery>((query, known) => load(query, known.length), requestsPerPage)
