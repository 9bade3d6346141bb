/// <reference types="vite/client" />

interface ImportMetaEnv {
  /**
   * Vite fills these in at build time, as text. Each is optional, so code that reads one must cope
   * with undefined. Their values end up readable in the client bundle, so no secret belongs among
   * them.
   */
  readonly VITE_BACKEND_URL?: string
  readonly VITE_SUPPORT_EMAIL?: string
  readonly VITE_PUSH_SENDER_ID?: string
  readonly VITE_IOS_STORE_ID?: string
  readonly VITE_ANDROID_STORE_URL?: string
  readonly VITE_PDF_READER_STORE_URL?: string
  readonly VITE_NEW_VIEWS_USERS?: string
  readonly VITE_PINNED_COMPANY_SECTIONS?: string
  readonly VITE_ALWAYS_SHOW_DOCUMENTS_COMPANY?: string
  readonly VITE_ICON_COMPANY_ID?: string
  readonly VITE_EXCLUDED_MAIL_DOMAIN?: string
  readonly VITE_MICROSOFT_CLIENT_ID?: string
  readonly VITE_GOOGLE_WEB_CLIENT_ID?: string
  readonly VITE_GOOGLE_IOS_CLIENT_ID?: string
  readonly VITE_OKTA_TENANTS?: string
  readonly VITE_SIGN_IN_RETURN_ADDRESS?: string
}
