import dayjs from 'dayjs'
import { computed, ref } from 'vue'
import { CrudService } from '@/core/CrudService'
import type { BackendRecord } from '@/core/types'
import { t } from '@/l10n/translator'
import { whenShown } from '@/widgets/screen/whenShown'

interface Logins extends BackendRecord {
  login_date?: Date
  last_access?: Date
}

/** When the account was signed in to and used, as lines: its owner sees whether that was he. */
export function lastLogins() {
  const logins = ref<Logins>()

  async function load(): Promise<void> {
    try {
      const found = await new CrudService<Logins>('registered_logins').find()
      logins.value = Array.isArray(found) ? found[0] : found
    } catch (failure) {
      console.log('The last sign-in could not be read', failure)
    }
  }
  whenShown(load)

  return computed(() => {
    const { login_date, last_access } = logins.value ?? {}
    const lines = [
      { label: t('common.last_login'), moment: dayjs(login_date ?? null) },
      { label: t('common.last_access'), moment: dayjs(last_access ?? null) },
    ]
    return lines
      .filter(({ moment }) => moment.isValid())
      .map(({ label, moment }) => `${label}: ${moment.format('DD/MM/YYYY HH:mm')}`)
  })
}
