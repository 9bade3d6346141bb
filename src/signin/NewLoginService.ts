import { CrudService } from '@/core/CrudService'
import { persistentStorage } from '@/core/persistentStorage'
import type { BackendRecord } from '@/core/types'
import { answerNotice } from './answerNotice'

export const NewLoginService = {
  /** The user knows the sign-in that the notice tells of. */
  accept: (): Promise<void> =>
    answerNotice('new_login_modal', () =>
      new CrudService('registered_logins').tell({
        email: persistentStorage.get('userEmail'),
      } as BackendRecord),
    ),
}
