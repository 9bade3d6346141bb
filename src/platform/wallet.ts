import { Capacitor } from '@capacitor/core'
import { documentViewer } from './documentViewer'
import { base64Of, fileStore } from './files'
import { scriptedOr } from './scriptedPhone'

/** Whether to take a pass that has been offered is for the user to say, and nobody else hears of it. */
export type PassOutcome = 'offered' | 'kept-already' | 'no-wallet'

/** Milliseconds. On devices that take no passes, such as tablets, the plug-in never answers. */
const patience = 5_000

async function offerToPassKit(pass: Blob): Promise<PassOutcome> {
  const { CapacitorPassToWallet } = await import('capacitor-pass-to-wallet')
  const base64 = await base64Of(pass)
  try {
    return await Promise.race([
      CapacitorPassToWallet.addToWallet({ base64 }).then(() => 'offered' as const),
      new Promise<PassOutcome>((resolve) => setTimeout(() => resolve('no-wallet'), patience)),
    ])
  } catch (failure) {
    // Its errors have their code in a text of JSON.
    if (/"code": 100\b/.test((failure as Error).message)) return 'kept-already'
    throw failure
  }
}

/** Android has no wallet of its own: whichever program knows passes gets the file. */
async function offerToProgram(pass: Blob): Promise<PassOutcome> {
  const folder = 'cache_documents/pass'
  // A file is only ever written where there is none.
  await fileStore!.removeFolder(folder).catch(() => {})
  const path = await fileStore!.write(`${folder}/pass.pkpass`, pass, false)
  return (await documentViewer!.open(path)) ? 'offered' : 'no-wallet'
}

const ways: Record<string, ((pass: Blob) => Promise<PassOutcome>) | undefined> = {
  ios: offerToPassKit,
  android: offerToProgram,
}

/** Offers the user a pass for the phone's wallet. Absent in a plain browser. */
export const offerPass = scriptedOr('offerPass', ways[Capacitor.getPlatform()])
