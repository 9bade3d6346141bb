export interface ToastOptions {
  /** 2 seconds, 3.5 seconds, or milliseconds. */
  duration?: 'short' | 'long' | number
  position?: 'top' | 'center' | 'bottom'
  /** Red for a failure, green for a success; without one, the phone's plain toast. */
  tone?: 'error' | 'success' | 'light'
}

const milliseconds = { short: 2000, long: 3500 }

const tones = {
  error: { '--background': '#c9302c', '--color': '#ffffff' },
  success: { '--background': '#1d7a43', '--color': '#ffffff' },
  light: { '--background': 'rgba(255, 255, 255, 0.95)', '--color': '#444444' },
}

let current: Promise<HTMLIonToastElement> | undefined

/**
 * The bar of the screen stays free: its buttons are needed while the toast shows. That of a modal is as high, but may
 * be sliding away.
 */
function headerInFront(): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>('ion-router-outlet ion-header')].findLast(
    (header) => header.getClientRects().length > 0,
  )
}

async function open(message: string, { duration = 'short', position = 'bottom', tone }: ToastOptions) {
  const { toastController } = await import('./overlays')
  const toast = await toastController.create({
    message,
    duration: typeof duration === 'number' ? duration : milliseconds[duration],
    position: position === 'center' ? 'middle' : position,
    positionAnchor: position === 'top' ? headerInFront() : undefined,
  })
  for (const [name, value] of Object.entries(tone ? tones[tone] : {})) toast.style.setProperty(name, value)
  await toast.present()
  // The last one is kept, and would keep the screen over which it was shown.
  void toast.onDidDismiss().then(() => (toast.positionAnchor = undefined))
  return toast
}

/** Tells something in passing; completes once it is on the screen. A newer toast takes the place of an older one. */
export async function showToast(message: string, options: ToastOptions = {}): Promise<void> {
  const previous = current
  current = open(message, options)
  const replaced = await previous?.catch(() => undefined)
  void replaced?.dismiss()
  await current
}
