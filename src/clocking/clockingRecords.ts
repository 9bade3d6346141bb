import { CrudService } from '@/core/CrudService'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { t } from '@/l10n/translator'
import { showErrorMessage } from '@/widgets/messages/toasts'
import type { ClockingRequest } from './ClockingRequest'

export const clockingRecords = new CrudService<ClockingRequest>('requests')

/** Reads a clocking while the user is shown to wait; he is told when that fails. */
export async function loadClockingDetail(
  id: string,
  failureText = 'toasts.clocking_load_fail',
): Promise<ClockingRequest> {
  showLoading()
  try {
    return await clockingRecords.detail(id)
  } catch (failure) {
    showErrorMessage(t(failureText))
    throw failure
  } finally {
    hideLoading()
  }
}
