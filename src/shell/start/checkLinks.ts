/** What a link may lead to. Addresses come from records that many people write. */
const allowed = ['file:', 'sms:', 'tel:', 'mailto:', 'http:', 'https:', 'capacitor:']

const linkOf = (event: MouseEvent): HTMLAnchorElement | undefined =>
  event.composedPath().find((element) => element instanceof HTMLAnchorElement && element.href !== '') as
    HTMLAnchorElement | undefined

/** Leaves links of other kinds without effect, and shows pages over the app instead of in its place. */
export function checkLinks(): void {
  const check = (event: MouseEvent) => {
    const link = linkOf(event)
    if (!link) return
    const isAllowed = allowed.includes(link.protocol)
    const isPage = link.protocol.startsWith('http') && link.origin !== location.origin
    if (isAllowed && !isPage) return
    event.preventDefault()
    if (isAllowed) window.open(link.href, '_blank', 'noopener')
  }
  document.addEventListener('click', check, { capture: true })
}
