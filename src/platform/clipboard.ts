import { scriptedOr } from './scriptedPhone'

/** Fails where a browser does not allow it. */
export const copyText = scriptedOr('copyText', async (text: string): Promise<void> => {
  const { Clipboard } = await import('@capacitor/clipboard')
  await Clipboard.write({ string: text })
})
