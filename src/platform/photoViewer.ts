import type PhotoSwipe from 'photoswipe'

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

/** Shows a picture on the whole screen, where two fingers make it larger. Fails when it cannot be shown. */
export async function showPhoto(address: string, closeLabel: string): Promise<void> {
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
  })
  document.addEventListener('ionBackButton', closeOnBackButton)
  open.on('destroy', () => {
    document.removeEventListener('ionBackButton', closeOnBackButton)
    open = undefined
  })
  open.init()
}

export const closePhoto = (): void => open?.close()
