import { showConfirm } from '@/platform/dialogs'

/** Already translated. */
export interface ConfirmTexts {
  title: string
  body: string
  ok_button: string
  cancel_button: string
  /** The same as `ok_button`, where what it does cannot be undone. */
  addDestructiveButtonWithLabel?: string
}

/** The question of the newer views before a step that cannot be undone; fails unless the user agrees. */
export async function confirm(texts: ConfirmTexts): Promise<void> {
  const { title, body, ok_button, cancel_button, addDestructiveButtonWithLabel: destructive } = texts
  const ok = destructive ? { text: destructive, destructive: true as const } : ok_button
  const button = await showConfirm({ title, message: body, buttons: [ok, cancel_button] })
  if (button !== 1) throw new Error('The user has not agreed')
}
