import { ref } from 'vue'
import { getBaseUrl } from '@/core/backendAddress'
import { http } from '@/core/http'
import { t } from '@/l10n/translator'
import { LoginService, type SessionUser } from './LoginService'

export function NewSignInCtrl() {
  const email = ref('')
  const password = ref('')
  const error = ref('')
  const isBusy = ref(false)

  async function signIn() {
    if (isBusy.value) return
    isBusy.value = true
    error.value = ''
    try {
      const { data } = await http.post<SessionUser>(`${getBaseUrl()}/login`, {
        email: email.value.trim(),
        password: password.value,
      })
      password.value = ''
      LoginService.logUserIn(data)
    } catch {
      error.value = t('login.invalid-user-password')
    } finally {
      isBusy.value = false
    }
  }

  return { email, password, error, isBusy, signIn }
}
