import { onScopeDispose } from 'vue'
import { isNewViewsUser } from '@/core/companies'
import { eventBus } from '@/core/eventBus'
import { rootScope } from '@/core/rootScope'
import { openModal, type OpenModal } from '@/widgets/modals/modals'
import { SingleModal } from '@/widgets/modals/singleModal'
import { AnyRequestCtrl } from '../classic/AnyRequestCtrl'
import { keepUnsent, takeUnsent } from '@/held/unsent'
import { blankRequest } from './blankRequest'
import { creationTemplate, isNewerForm } from './creationForms'
import type { Formality } from './formalities'

/** Filing a request: the menu of kinds, and the form of the one that was picked. */
export function NewRequestCtrl() {
  const menu = SingleModal()
  let form: Promise<OpenModal> | undefined
  const screen = AnyRequestCtrl({ removeModal })

  async function removeModal(): Promise<void> {
    // The newer inbox has a menu of its own.
    eventBus.emit('close-quorvelin-modal')
    await Promise.all([form?.then((open) => open.close()), menu.close()])
  }

  const addFormalityModal = () =>
    menu.open(() => import('./AllRequestsModal.vue'), { onChoose: createRequest })

  /** Also for whoever knows the kind already, such as a screen that lists only one. */
  async function createRequest({ type }: Pick<Formality, 'type'>): Promise<void> {
    const template = creationTemplate(type, rootScope.company)
    const request = blankRequest(type)
    // A second tap on the menu comes while the form slides in.
    if (!template || !request || form) return
    const isClassic = !isNewerForm(type, rootScope.company)
    screen.open((isClassic && takeUnsent(type)) || request)
    const hasPictures = () => screen.attachments.length > 0
    const forget = isClassic ? keepUnsent(type, () => screen.request, hasPictures) : undefined
    if (isClassic) void screen.takeBackAttachments()
    form = openModal(template, { screen, requestType: type })
    try {
      await (
        await form
      ).closed
    } finally {
      form = undefined
      forget?.()
      screen.clearAttachments()
    }
  }

  // The newer inbox asks by event; one screen answers.
  if (isNewViewsUser() && !eventBus.hasListener('createRequest')) {
    onScopeDispose(eventBus.on('createRequest', createRequest))
  }

  return { screen, addFormalityModal, createRequest, removeModal }
}
