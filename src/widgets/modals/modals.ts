import type { ComponentRef } from '@ionic/core'
import type { Component } from 'vue'
import { presenting } from '@/platform/dialogs'
import { mayDismiss } from './wayOut'

export interface OpenModal {
  /** Fades it out; completes once it is gone. */
  close(): Promise<void>
  /** Completes when it is gone, whoever closed it. */
  closed: Promise<void>
}

/** A screen reader says what opens: the title, what can be searched for, or the first heading that says something. */
function nameDialog(modal: HTMLIonModalElement): boolean {
  const titles = [...modal.querySelectorAll('ion-title, ion-searchbar, h1, h2')]
  const name = titles.map(({ ariaLabel, textContent }) => (ariaLabel ?? textContent).trim()).find(Boolean)
  const dialog = modal.shadowRoot?.querySelector('[role="dialog"]')
  if (dialog && name) dialog.ariaLabel = name
  return Boolean(name)
}

/** The newer forms are loaded once their window is there. */
function nameWhenFilled(modal: HTMLIonModalElement): void {
  if (nameDialog(modal)) return
  const filling = new MutationObserver(() => nameDialog(modal) && filling.disconnect())
  filling.observe(modal, { childList: true, subtree: true, characterData: true })
}

/** Counted from the tap on: until a modal has been loaded, the page holds nothing of it. */
let open = 0

/** Whether a modal lies over the screen, or is on its way. */
export const isModalOpen = (): boolean => open > 0

interface ModalOptions {
  /** Without its own buttons it stays, also when the phone's back button is pressed. */
  mustAnswer?: boolean
}

/**
 * Slides a screen up over the current one. It closes when its component emits `close`; it is built anew at each
 * opening and forgotten afterwards.
 */
export async function openModal(...modal: Parameters<typeof slideUp>): Promise<OpenModal> {
  open++
  const forget = () => void open--
  try {
    const opened = await slideUp(...modal)
    void opened.closed.then(forget)
    return opened
  } catch (error) {
    forget()
    throw error
  }
}

async function slideUp(
  load: () => Promise<{ default: Component }>,
  props: Record<string, unknown> = {},
  { mustAnswer = false }: ModalOptions = {},
): Promise<OpenModal> {
  const present = presenting()
  const [{ default: component }, { modalController }] = await Promise.all([
    load(),
    import('./modalController'),
  ])
  const modal: HTMLIonModalElement = await modalController.create({
    component: component as ComponentRef,
    componentProps: { ...props, onClose: () => void modal.dismiss() },
    backdropDismiss: !mustAnswer,
  })
  // Not any sooner: whoever closes it while it is being made would ask for a modal that is not there yet.
  modal.canDismiss = async (_data, role) => mayDismiss(modal, role)
  modal.addEventListener('ionModalWillPresent', () => nameWhenFilled(modal))
  const dismissed = modal.onDidDismiss().then(() => {})
  const closed = (await present(modal)) ? dismissed : Promise.resolve()
  return {
    closed,
    async close() {
      await modal.dismiss()
      await closed
    },
  }
}
