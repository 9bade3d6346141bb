import type { AnyRequest } from './AnyRequestCtrl'

/** What a request's screen is called; with its owner's name for everybody else. */
export const requestTitle = (screen: AnyRequest, own: string, ofOwner: string): string =>
  screen.isOwn || !screen.ownerFirstName ? own : `${ofOwner} ${screen.ownerFirstName}`
