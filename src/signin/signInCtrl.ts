import { computed, reactive } from 'vue'
import { SignInScreen } from './signInScreen'
import { isEmailAddress, type UserLogin } from './userLogin'

/** The older sign-in, with everything on one screen; only who rejects the terms gets here. */
export function signInCtrl() {
  const user = reactive<UserLogin>({ email: null, password: null })
  const screen = SignInScreen(user, { every206: true })
  const canSignIn = computed(() => isEmailAddress(user.email) && Boolean(user.password))

  const azureLogin = () =>
    screen.signInThrough((providers, signal) => providers.logInWithMicrosoft('', signal))

  const showMagicLink = () =>
    screen.dialog.open(() => import('@/templates/magic-link.vue'), {
      async send(address: string) {
        if (await screen.getMagicLink(address)) await screen.dialog.close()
      },
    })

  return { ...screen, user, canSignIn, azureLogin, showMagicLink }
}
