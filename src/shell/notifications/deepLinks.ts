import { persistentStorage, type PushPayload } from '@/core/persistentStorage'
import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import { onLink, type Link } from '@/platform/links'
import { MagicLinkService } from '@/signin/MagicLinkService'
import { isAt, nextArrival } from '../whereabouts'
import { followTarget } from './followTarget'
import { readClaims, targetOf } from './magicLinkClaims'

/** The kinds of requests that a link can open. */
const requestLinks: Record<string, string | undefined> = {
  '/signature-redirection': 'signature',
  '/certified-delivery-redirection': 'certified_delivery',
}

async function handleMagicLinkLogin({ token }: Link['args']): Promise<void> {
  const claims = readClaims(token)
  if (!claims) return
  const isExpired = claims.exp && Date.now() > claims.exp * 1000
  // For a phone that knows its user the backend decides.
  if (isExpired && !persistentStorage.get('userEmail')) {
    return showAlert(t('login.alerts.error_link_expired'), t('login.alerts.error'))
  }
  try {
    await MagicLinkService.login(token)
  } catch {
    // The sign-in has told the user, or asks him for the second factor.
    console.log('Error handling magic link redirection')
    return
  }
  const target = targetOf(claims)
  if (!target) return
  if (!isAt('loading')) await nextArrival('loading')
  await followTarget(target)
}

async function handleRequestRedirection(kind: string, { companies_id, requests_id }: Link['args']) {
  if (!companies_id || !requests_id) return
  const target: PushPayload = { companies_id, entity: 'request', value: { type: kind, _id: requests_id } }
  await followTarget(target)
}

async function follow({ path, args }: Link): Promise<void> {
  const kind = requestLinks[path]
  if (path === '/magic-link-redirection') await handleMagicLinkLogin(args)
  else if (kind) await handleRequestRedirection(kind, args)
  // Without its arguments: a sign-in of another service comes back with its secrets in them.
  else console.warn('No match', path)
}

/** Links are taken from the first moment on, and followed once the app knows who its user is. */
export const listenToLinks = (isReady: Promise<unknown>): void =>
  onLink((link) => void isReady.then(() => follow(link)))
