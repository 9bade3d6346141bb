import type PhotoSwipe from 'photoswipe'
import { focusedElement } from './focus'

let open: PhotoSwipe | undefined

async function sizeOf(address: string): Promise<{ width: number; height: number }> {
  const image = new Image()
  image.src = address
  await image.decode()
  return { width: image.naturalWidth, height: image.naturalHeight }
}

/** Over Ionic's modals, from one of which the picture may have been opened. */
const backButtonPriority = 110

function closeOnBackButton(event: Event): void {
  const { register } = (event as CustomEvent<{ register(priority: number, handler: () => void): void }>)
    .detail
  register(backButtonPriority, closePhoto)
}

/** A modal below listens to the same key. */
function closeOnEscape(event: KeyboardEvent): void {
  if (event.key !== 'Escape') return
  event.stopPropagation()
  closePhoto()
}

/**
 * Shows a picture on the whole screen, where two fingers make it larger, and gives the focus back to its opener. Fails when
 * it cannot be shown.
 */
export async function showPhoto(
  address: string,
  closeLabel: string,
  opener = focusedElement(),
): Promise<void> {
  const [{ default: Viewer }, size] = await Promise.all([
    import('photoswipe'),
    sizeOf(address),
    import('photoswipe/style.css'),
  ])
  // Two quick taps on the same picture.
  if (open) return
  open = new Viewer({
    dataSource: [{ src: address, alt: '', ...size }],
    closeTitle: closeLabel,
    zoom: false,
    counter: false,
    arrowKeys: false,
    bgOpacity: 1,
    showHideAnimationType: 'fade',
    // A modal below keeps the focus to itself as well, and the two would take it from each other for ever.
    trapFocus: false,
  })
  const app = document.querySelector('ion-app')
  app?.toggleAttribute('inert', true)
  document.addEventListener('ionBackButton', closeOnBackButton)
  document.addEventListener('keydown', closeOnEscape, { capture: true })
  open.on('destroy', () => {
    document.removeEventListener('ionBackButton', closeOnBackButton)
    document.removeEventListener('keydown', closeOnEscape, { capture: true })
    open = undefined
    app?.toggleAttribute('inert', false)
    opener?.focus()
  })
  open.init()
  open.element?.focus()
}

export const closePhoto = (): void => open?.close()
