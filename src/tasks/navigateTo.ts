import { go, screenState, type StateParams } from '@/core/navigation'
import { hideLoading, showLoading } from '@/core/loadingOverlay'

/** Sooner than this the next screen is there, and a wheel would only flicker. */
const patience = 300

/** From one screen of the tasks to another, by its name in both layouts. */
export async function navigateTo(page: string, params: StateParams = {}): Promise<void> {
  const waiting = setTimeout(showLoading, patience)
  try {
    await go(screenState(page), params)
  } catch (failure) {
    console.error(`The screen "${page}" could not be opened`, failure)
    hideLoading()
  } finally {
    clearTimeout(waiting)
  }
}
