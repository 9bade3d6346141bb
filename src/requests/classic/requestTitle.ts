import type { AnyRequest } from './AnyRequestCtrl'

/** What a request's screen is called; with its owner's name for everybody else. */
export const requestTitle = (any: AnyRequest, own: string, ofOwner: string): string =>
  any.isOwn || !any.ownerFirstName ? own : `${ofOwner} ${any.ownerFirstName}`
