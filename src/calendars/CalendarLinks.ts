/*
 * Fetches the user's calendar addresses for the guessed time zone and copies one to the clipboard
 * on demand. Neither function rejects when its request or copy fails: the error is only logged, so
 * callers judge by `worker_calendars`.
 */
import { reactive, shallowRef } from 'vue'
import { httpEndpoint } from '@/core/backendAddress'
import { http } from '@/core/http'
import { guessedTimeZone } from '@/core/timeZone'
import { t } from '@/l10n/translator'
import { copyText } from '@/platform/clipboard'
import { isAndroid, isIOS } from '@/platform/device'
import { showToast } from '@/platform/toast'

export interface CalendarAddress {
  url: string
}

/** The addresses by which other calendar programs show the user's events and those of his teams. */
export function CalendarLinks() {
  /** Nothing until they have arrived. */
  const worker_calendars = shallowRef<CalendarAddress[]>()

  async function load(): Promise<void> {
    const timezone = guessedTimeZone()
    const address = `${httpEndpoint()}/calendars${timezone ? `?timezone=${timezone}` : ''}`
    try {
      const { data } = await http.get<CalendarAddress[]>(address)
      // Thrown into the catch below, so that a malformed answer is handled like a failed request
      // and an earlier list stays.
      if (!Array.isArray(data)) throw new Error('The backend sent no list of calendars')
      // Entries without a `url` are dropped; an empty list still counts as arrived.
      worker_calendars.value = data.filter((calendar) => calendar?.url)
    } catch (error) {
      console.log('The calendar links could not be loaded', error)
    }
  }

  async function copyICal(url: string): Promise<void> {
    try {
      await copyText(url)
      console.log('Calendar link copied')
      if (isAndroid() || isIOS()) {
        await showToast(t('toasts.url_copied'), { duration: 'long', position: 'top' })
      }
    } catch (error) {
      console.log('The calendar link could not be copied', error)
    }
  }

  // `reactive` unwraps the ref, so users read `links.worker_calendars` without `.value`.
  return reactive({ worker_calendars, load, copyICal })
}
export type CalendarLinks = ReturnType<typeof CalendarLinks>
