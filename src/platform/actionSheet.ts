import { presenting } from './dialogs'

export interface ActionSheet {
  title?: string
  /** An icon is one of ionicons' drawings. */
  buttons: (string | { text: string; icon?: string; destructive?: boolean })[]
  cancel: string
}

/** Offers a few things to do. The number of the chosen one, counted from 1; 0 when none was chosen. */
export async function showActionSheet({ title, buttons, cancel }: ActionSheet): Promise<number> {
  const present = presenting()
  const { actionSheetController } = await import('./overlays')
  let chosen = 0
  const sheet = await actionSheetController.create({
    header: title,
    buttons: [
      ...buttons.map((button, index) => {
        const { text, icon, destructive } = typeof button === 'string' ? { text: button } : button
        return {
          text,
          icon,
          role: destructive ? 'destructive' : undefined,
          handler: () => void (chosen = index + 1),
        }
      }),
      { text: cancel, role: 'cancel' },
    ],
  })
  if (await present(sheet)) await sheet.onDidDismiss()
  return chosen
}
