import { linkTarget } from '@/core/linkTarget'

const linkOf = (event: MouseEvent): HTMLAnchorElement | undefined =>
  event.composedPath().find((element) => element instanceof HTMLAnchorElement && element.href !== '') as
    HTMLAnchorElement | undefined

/** Leaves links of other kinds without effect, and shows pages over the app instead of in its place. */
export function checkLinks(): void {
  const check = (event: MouseEvent) => {
    const link = linkOf(event)
    const target = link && linkTarget(link)
    if (!link || target === 'screen' || target === 'phone') return
    event.preventDefault()
    if (target) window.open(link.href, '_blank', 'noopener')
  }
  document.addEventListener('click', check, { capture: true })
}
