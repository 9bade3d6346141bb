import { ComponentCrudService } from '@/core/ComponentCrudService'
import type { QueryParams } from '@/core/http'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import type { Request, RequestDocument } from '@/core/types'
import { i18n } from '@/l10n/translator'
import { textIfAny } from '@/l10n/valueNames'
import { showErrorMessage, showErrorToast } from '@/widgets/messages/toasts'
import { forced } from '../held/forced'
import { showConflicts } from '../conflictsModal'
import { holdRequest, type Save } from '../held/holdRequest'
import { refusalOf } from '../held/refusal'
import { keepChosenSpan } from '../rules/daysOrHours'
import { deleteRequestFile } from './pictureUpload'

const requests = new ComponentCrudService<Request>('requests')

interface Surroundings {
  /** A save has been answered, well or badly: lists may be out of date. */
  onAnswer(): void
  /** Puts away what lies over the screens, before another request opens. */
  leave?(): unknown
  /** What goes with each reading of the request. */
  query?: QueryParams
}

/** A request that a newer view holds, and the telling of what becomes of its saves. */
export function NewerRequestCtrl({ onAnswer, leave, query }: Surroundings) {
  const held = holdRequest<Request>({
    detail: (id) => requests.detail(id, query),
    upsert: (request, params) => requests.upsert(request, params),
  })

  /**
   * True once the request is stored as it stands; otherwise the user has been told why not. What he then forces tells
   * `onForced` when it is stored.
   */
  async function store(step: Save = {}, onForced?: () => void): Promise<boolean> {
    const holdsScreen = step.action !== undefined && step.action !== 'save'
    if (holdsScreen) showLoading()
    const status = held.request.value?.status
    try {
      await held.save({
        ...step,
        changes(request) {
          keepChosenSpan(request)
          step.changes?.(request)
        },
      })
      return true
    } catch (failure) {
      if (!holdsScreen && held.isDropped()) return false
      const { isOvertaken, conflicts, msg = '' } = refusalOf(failure)
      // It is a key or a sentence; a key without a text tells the user nothing.
      const told = textIfAny(msg, i18n.t) ?? (msg.includes(' ') && msg)
      if (isOvertaken || held.request.value?.status !== status)
        showErrorMessage(i18n.t('toasts.changed_meanwhile'))
      else if (conflicts) {
        await showConflicts(conflicts, {
          leave,
          settled: held.settled,
          async forceRequest() {
            if (await store({ changes: forced(step.changes) }, onForced)) onForced?.()
          },
        })
      } else if (told) showErrorMessage(told)
      else showErrorToast()
      return false
    } finally {
      if (holdsScreen) hideLoading()
      onAnswer()
    }
  }

  async function removeDocument(document: RequestDocument): Promise<void> {
    const record = held.request.value
    const changed = record && (await deleteRequestFile(record, document))
    if (changed) held.adopt(changed)
  }

  return { ...held, store, removeDocument }
}
