/** What differs between one deployment and another; each can be set when the app is built. */
const env = import.meta.env

const list = (text: string | undefined) =>
  (text ?? '')
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean)

/** A company whose people sign in with Okta. */
export interface OktaTenant {
  /** Part of the e-mail addresses of its people, in lower case. */
  domain: string
  issuer: string
  clientId: string
  /** Where the backend takes this tenant's sign-ins, below "/login/". */
  postPath: string
}

const sampleTenant: OktaTenant = {
  domain: 'peldra.example',
  issuer: 'https://peldra.okta.example',
  clientId: '',
  postPath: 'okta-peldra',
}

export const settings = {
  /** Scheme and host of the company's backend. Empty means the address that the page itself came from. */
  productionBaseUrl: env.VITE_BACKEND_URL || globalThis.location?.origin || 'http://localhost',
  supportEmail: env.VITE_SUPPORT_EMAIL ?? 'support@quorvelin.example',
  pushSenderId: env.VITE_PUSH_SENDER_ID ?? '',
  iosStoreId: env.VITE_IOS_STORE_ID ?? '',
  androidStoreUrl: env.VITE_ANDROID_STORE_URL ?? '',
  /** Where Android users who have no program for PDF files find one. */
  pdfReaderStoreUrl:
    env.VITE_PDF_READER_STORE_URL ?? 'https://play.google.com/store/apps/details?id=com.adobe.reader',
  /** People for whom the newer views are switched on. */
  newViewsUserEmails: list(env.VITE_NEW_VIEWS_USERS),
  /** Companies whose users always see the company section. */
  pinnedCompanySectionIds: list(env.VITE_PINNED_COMPANY_SECTIONS),
  /** The company whose documents are always offered, whatever its switches say. */
  alwaysShowDocumentsCompanyId: env.VITE_ALWAYS_SHOW_DOCUMENTS_COMPANY ?? '',
  /** People of this mail domain accept the terms and confirm new devices elsewhere. */
  excludedMailDomain: env.VITE_EXCLUDED_MAIL_DOMAIN ?? 'dravelton.example',
  /** The company whose people get its own icon for the app on iOS. */
  iconCompanyId: env.VITE_ICON_COMPANY_ID ?? '',
  /** The app's registrations with those who vouch for its users. Without one, the button says that it is missing. */
  microsoftClientId: env.VITE_MICROSOFT_CLIENT_ID ?? '',
  googleClientIds: {
    web: env.VITE_GOOGLE_WEB_CLIENT_ID ?? '',
    ios: env.VITE_GOOGLE_IOS_CLIENT_ID ?? '',
  },
  oktaTenants: env.VITE_OKTA_TENANTS ? (JSON.parse(env.VITE_OKTA_TENANTS) as OktaTenant[]) : [sampleTenant],
  /** By this address Microsoft and Okta call the app back; registered with them and with the phone. */
  signInReturnAddress: env.VITE_SIGN_IN_RETURN_ADDRESS ?? 'com.quorvelin.employee://signed-in',
} as const
