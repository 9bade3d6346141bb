import type { PushPayload } from '@/core/persistentStorage'

/** What the app reads of a link's token. Only the backend, which gets the whole token, checks its signature. */
export interface MagicLinkClaims {
  /** Seconds since 1970. */
  exp?: number
  user?: { companies_id?: string }
  payload?: { entity?: string; value?: { _id?: string; employees_id?: string; type?: string } }
}

export function readClaims(token: string | undefined): MagicLinkClaims | undefined {
  try {
    const payload = token?.split('.')[1] ?? ''
    const bytes = Uint8Array.from(atob(payload.replaceAll('-', '+').replaceAll('_', '/')), (character) =>
      character.charCodeAt(0),
    )
    const claims: unknown = JSON.parse(new TextDecoder().decode(bytes))
    return claims && typeof claims === 'object' ? claims : undefined
  } catch {
    return undefined
  }
}

/** The request for which the link was sent; some links only sign the user in. */
export function targetOf({ user, payload }: MagicLinkClaims): PushPayload | undefined {
  if (!user || !payload?.value?._id) return undefined
  const { _id, employees_id, type = 'certified_delivery' } = payload.value
  return {
    companies_id: user.companies_id,
    company: user.companies_id ? { _id: user.companies_id } : undefined,
    entity: 'request',
    requests_id: _id,
    value: { _id, employees_id, type },
  }
}
