import { t } from '@/l10n/translator'
import { showConfirm } from '@/platform/dialogs'

/** Whether the user leaves knowing that his edits are not stored. */
export async function confirmDiscard(): Promise<boolean> {
  const text = (name: string) => t(`profile.legal.confirm_changes.${name}`)
  const buttons = [{ text: text('discard'), destructive: true } as const, text('cancel')]
  return (await showConfirm({ title: text('title'), message: text('body'), buttons })) === 1
}
