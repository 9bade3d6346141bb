import { linkTarget } from '@/core/linkTarget'
import { go, mayLeaveScreen, screenAt } from '@/core/navigation'
import { keepAllWritten } from '@/held/unsent'
import { uncoverScreens } from '@/platform/dialogs'

const linkOf = (event: MouseEvent): HTMLAnchorElement | undefined =>
  event.composedPath().find((element) => element instanceof HTMLAnchorElement && element.href !== '') as
    HTMLAnchorElement | undefined

/** The browser would change the address only. What is being written in a modal is there again when it opens the next time. */
async function openScreen(address: string): Promise<void> {
  const screen = screenAt(address)
  if (!screen || !(await mayLeaveScreen())) return
  keepAllWritten()
  if (await uncoverScreens()) void go(screen.state, screen.params)
}

/**
 * Leaves links of other kinds without effect, leads to screens as the app's buttons do, and shows pages over the app
 * instead of in its place.
 */
export function checkLinks(): void {
  const check = (event: MouseEvent) => {
    const link = linkOf(event)
    const target = link && linkTarget(link)
    if (!link || target === 'phone') return
    event.preventDefault()
    if (target === 'screen') void openScreen(link.hash.slice(1))
    else if (target) window.open(link.href, '_blank', 'noopener')
  }
  document.addEventListener('click', check, { capture: true })
}
