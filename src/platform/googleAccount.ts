import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

export interface GoogleClientIds {
  /** The one that the backend checks the tokens against. */
  web: string
  ios: string
}

/** What the backend reads of a Google sign-in. */
export interface GoogleUser {
  email: string | null
  userId: string | null
  displayName: string | null
  idToken: string | null
  accessToken?: string
}

export interface GoogleAccount {
  /** Completes with nothing when the user closes the account choice. */
  signIn(clientIds: GoogleClientIds): Promise<GoogleUser | undefined>
  signOut(clientIds: GoogleClientIds): Promise<void>
}

/** Wrapped, for a plug-in by itself answers to every name, and a promise that ends in it would wait for its "then". */
async function plugin({ web, ios }: GoogleClientIds) {
  const { SocialLogin } = await import('@capgo/capacitor-social-login')
  await SocialLogin.initialize({ google: { webClientId: web, iOSClientId: ios, iOSServerClientId: web } })
  return { google: SocialLogin }
}

/** The plug-in has no code for a closed choice; both phones say "canceled" or "cancelled". */
const isCancelled = (failure: unknown) => failure instanceof Error && /cancell?ed/i.test(failure.message)

/** Absent in a plain browser. */
export const googleAccount = scriptedOr<GoogleAccount | undefined>(
  'googleAccount',
  Capacitor.isNativePlatform()
    ? {
        async signIn(clientIds) {
          const { google } = await plugin(clientIds)
          try {
            // The e-mail address is among what it asks for by itself.
            const { result } = await google.login({ provider: 'google', options: { forcePrompt: true } })
            if (result.responseType === 'offline') throw new Error('Google gave no identity')
            const { profile, idToken, accessToken } = result
            return {
              email: profile.email,
              userId: profile.id,
              displayName: profile.name,
              idToken,
              accessToken: accessToken?.token,
            }
          } catch (failure) {
            if (isCancelled(failure)) return undefined
            throw failure
          }
        },
        async signOut(clientIds) {
          const { google } = await plugin(clientIds)
          await google.logout({ provider: 'google' })
        },
      }
    : undefined,
)
