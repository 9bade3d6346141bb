/** A request as it is written down here; everything that follows from its owner is filled in. */
export interface RequestSample {
  owner: string
  type: string
  subtype?: string
  status?: 'pending' | 'done' | 'rejected' | 'canceled' | 'cancel_pending'
  data?: Record<string, unknown>
  /** Further fields of the request itself. */
  more?: Record<string, unknown>
}
