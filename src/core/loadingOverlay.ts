/** An answer that never comes must not lock the screen for good. */
const longestWait = 10_000

type Indicator = { dismiss(): Promise<unknown> } | undefined

let indicator: Promise<Indicator> | undefined
let timer: ReturnType<typeof setTimeout> | undefined
/** How many operations still need the screen dimmed. */
let holds = 0

async function openIndicator(withBackdrop: boolean, message?: string): Promise<Indicator> {
  try {
    const { showIndicator } = await import('./loadingIndicator')
    return await showIndicator(withBackdrop, message)
  } catch (error) {
    console.error('The loading indicator could not be shown', error)
    return undefined
  }
}

/** Ends the overlay whoever showed it: after the longest wait, and when another screen opens. */
export function dropLoading(): void {
  clearTimeout(timer)
  holds = 0
  void indicator?.then((shown) => shown?.dismiss())
  indicator = undefined
}

/** A message says what takes its time; without one there is only the wheel. Files may need a longer wait. */
export function showLoading(withBackdrop = true, message?: string, atMost = longestWait): void {
  if (withBackdrop) holds++
  clearTimeout(timer)
  timer = setTimeout(dropLoading, atMost)
  indicator ??= openIndicator(withBackdrop, message)
}

/** The overlay stays while another operation holds the backdrop. */
export function hideLoading(withBackdrop = true): void {
  if (withBackdrop && holds) holds--
  if (!holds) dropLoading()
}

/** For whoever took a hold and finds the indicator hidden already. */
export function releaseBackdrop(): void {
  if (holds) hideLoading()
}
