import { closePhoto } from './photoViewer'

/**
 * Ionic draws the dialogs on the phone too: the plug-in's own know two buttons at most and cannot tell the second
 * one from a dialog that was only closed.
 */
const overlays = () => import('./overlays')

/** A caption, or one with a warning colour for what cannot be undone. */
export type DialogButton = string | { text: string; destructive: true }

export interface Question {
  title?: string
  message: string
  buttons: DialogButton[]
}

interface Answer {
  /** Counted from 1; 0 when the dialog was closed without a button. */
  button: number
  text: string
}

/** How often everything has been closed that lay over the screens. */
let closings = 0

/**
 * To be called before an overlay is loaded; gives the function that presents it. That answers false, and drops it, where
 * everything has been closed meanwhile: it would cover the sign-in.
 */
export function presenting() {
  const before = closings
  return async (overlay: HTMLElement & { present(): Promise<void> }): Promise<boolean> => {
    const isWanted = closings === before
    if (isWanted) await overlay.present()
    else overlay.remove()
    return isWanted
  }
}

async function ask({ title, message, buttons }: Question, text?: string): Promise<Answer> {
  const present = presenting()
  const { alertController } = await overlays()
  const answer: Answer = { button: 0, text: text ?? '' }
  const dialog = await alertController.create({
    header: title,
    message,
    inputs: text === undefined ? [] : [{ name: 'text', type: 'text', value: text }],
    buttons: buttons.map((button, index) => ({
      text: typeof button === 'string' ? button : button.text,
      role: typeof button === 'string' ? undefined : 'destructive',
      handler: (values?: { text?: string }) => {
        answer.button = index + 1
        answer.text = values?.text ?? ''
      },
    })),
  })
  if (await present(dialog)) await dialog.onDidDismiss()
  return answer
}

type Overlay = HTMLElement & {
  backdropDismiss: boolean
  dismiss(data?: unknown, role?: string): Promise<boolean>
}

const openOverlays = () => [...document.querySelectorAll<Overlay>('ion-modal, ion-alert, ion-action-sheet')]
const isShown = ({ classList }: Overlay) => !classList.contains('overlay-hidden')
/** Whether a window or a question lies over the screens. */
export const isScreenCovered = (): boolean => openOverlays().some(isShown)
/** The wheel that holds the screen; another one only turns, and lets taps through. */
const isHeld = () => [...document.querySelectorAll('ion-loading')].some(({ showBackdrop }) => showBackdrop)

/**
 * What the phone's back button does with a dialog or a modal; false when none is open. Ionic does it by itself, but not
 * while a toast is showing: then the screen underneath would be left. While something is being sent, nobody gets past the wheel.
 */
export function leaveOverlay(): boolean {
  if (isHeld()) return true
  const overlay = openOverlays().filter(isShown).at(-1)
  if (overlay?.backdropDismiss) void overlay.dismiss(undefined, 'backdrop')
  return overlay !== undefined
}

/** Closes whatever lies over the screens or is on its way there, as if no button had been pressed. */
export function closeOverlays(): void {
  closings++
  for (const overlay of openOverlays()) void overlay.dismiss()
  closePhoto()
}

/** Whether something is being sent from it: then its own way back is closed, too. */
const isBusy = (overlay: Overlay) =>
  [...overlay.querySelectorAll<HTMLButtonElement>('[data-back]')].at(-1)?.disabled === true

/**
 * Makes room for a screen that the user has asked to see. What he has to answer stays, and so does what is being sent;
 * false where that still covers the screens.
 */
export async function uncoverScreens(): Promise<boolean> {
  const overlays = openOverlays()
  if (overlays.some(isBusy)) return false
  closePhoto()
  const closing = overlays.filter(({ backdropDismiss }) => backdropDismiss)
  await Promise.all(closing.map((overlay) => overlay.dismiss()))
  return !isScreenCovered()
}

/** Tells something that must be read; completes when it has been closed. */
export async function showAlert(message: string, title?: string, button = 'Ok'): Promise<void> {
  await ask({ title, message, buttons: [button] })
}

/** The number of the pressed button, counted from 1; 0 when none was pressed. */
export const showConfirm = async (question: Question): Promise<number> => (await ask(question)).button

/** The same with a line of text, which starts as given. */
export const showPrompt = (question: Question, text = ''): Promise<Answer> => ask(question, text)
