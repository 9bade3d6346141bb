import { showLoading } from '@/core/loadingOverlay'
import { currentState, go } from '@/core/navigation'
import { persistentStorage } from '@/core/persistentStorage'
import { biometrics } from '@/platform/biometrics'
import { isAndroid, isIOS } from '@/platform/device'
import { isOwnerChecked } from '@/signin/ownerCheck'
import { registerUser, sendDeviceRecord } from '@/core/deviceRecord'
import { dropPendingTarget } from '../notifications/followTarget'

const asRoot = { root: true, reload: true }

async function askToSignIn(): Promise<void> {
  dropPendingTarget()
  await go('newSignIn', {}, asRoot)
}

async function letIn(): Promise<void> {
  void sendDeviceRecord()
  // Whoever has left the start screen meanwhile has been led on already.
  if (currentState() !== 'default') return
  showLoading()
  await go('loadingData', {}, asRoot)
}

/** Android asks over the start screen; iOS has a screen for it, where the user can try again. */
async function checkOwner(): Promise<void> {
  const state = await biometrics.state().catch(() => 'missing' as const)
  if (state === 'missing') return letIn()
  // After too many tries the phone refuses to check; that must not open the session.
  if (state === 'locked-out') return go('newSignIn', {}, asRoot)
  if (isIOS()) return go('authenticate', {}, asRoot)
  try {
    await biometrics.verify('Utiliza tu huella dactilar para iniciar sesión')
  } catch (error) {
    console.log('error with fingerpintAuth... ', error)
    return askToSignIn()
  }
  return letIn()
}

/** From the start screen to the sign-in, to the check of who holds the phone, or to the session. */
export async function openFirstState(): Promise<void> {
  // Without all three no session can be loaded, however often the user tries.
  const isSignedIn = (['userID', 'userEmail', 'companyID'] as const).every((name) =>
    persistentStorage.get(name),
  )
  if (!isSignedIn) return askToSignIn()
  registerUser()
  const isChecked = isOwnerChecked() && (isAndroid() || isIOS())
  return isChecked ? checkOwner() : letIn()
}
