import { i18n } from '@/l10n/translator'
import { showToast, type ToastOptions } from '@/platform/toast'

const telling =
  (tone: 'success' | 'error') =>
  (
    message: string,
    position: ToastOptions['position'] = 'top',
    duration: ToastOptions['duration'] = 'long',
  ) =>
    void showToast(message, { position, duration, tone }).catch(() => console.log('No toast could be shown'))

export const showSuccessMessage = telling('success')
export const showErrorMessage = telling('error')

export const showSuccessToast = (position?: ToastOptions['position'], duration?: ToastOptions['duration']) =>
  showSuccessMessage(i18n.t('toasts.save_success'), position, duration)
export const showErrorToast = (position?: ToastOptions['position'], duration?: ToastOptions['duration']) =>
  showErrorMessage(i18n.t('toasts.error_try_again'), position, duration)
