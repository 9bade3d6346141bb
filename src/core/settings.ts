/** What differs between one deployment and another; each can be set when the app is built. */
const env = import.meta.env

const list = (text: string | undefined) =>
  (text ?? '')
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean)

export const settings = {
  /** Scheme and host of the company's backend. Empty means the address that the page itself came from. */
  productionBaseUrl: env.VITE_BACKEND_URL || globalThis.location?.origin || 'http://localhost',
  supportEmail: env.VITE_SUPPORT_EMAIL ?? 'support@quorvelin.example',
  pushSenderId: env.VITE_PUSH_SENDER_ID ?? '',
  iosStoreId: env.VITE_IOS_STORE_ID ?? '',
  androidStoreUrl: env.VITE_ANDROID_STORE_URL ?? '',
  /** People for whom the newer views are switched on. */
  newViewsUserEmails: list(env.VITE_NEW_VIEWS_USERS),
  /** Companies whose users always see the company section. */
  pinnedCompanySectionIds: list(env.VITE_PINNED_COMPANY_SECTIONS),
  /** People of this mail domain accept the terms and confirm new devices elsewhere. */
  excludedMailDomain: env.VITE_EXCLUDED_MAIL_DOMAIN ?? 'dravelton.example',
} as const
