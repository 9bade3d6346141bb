import { onIonViewDidEnter } from '@ionic/vue'
import { ref } from 'vue'
import { showLoading } from '@/core/loadingOverlay'
import { currentState, go } from '@/core/navigation'
import { biometrics } from '@/platform/biometrics'
import { sendDeviceRecord } from '@/core/deviceRecord'

/** Lets a returning user in by finger or face. */
export function authenticateCtrl() {
  const isAsking = ref(false)

  async function passes(): Promise<boolean> {
    try {
      const state = await biometrics.state()
      // The phone refuses further tries for now; the session stays, and the next start asks again.
      if (state === 'locked-out') await go('newSignIn', {}, { root: true })
      if (state !== 'available') return false
      await biometrics.verify('Verificación de huella')
      return true
    } catch {
      // Cancelled or not recognised: the button tries again.
      return false
    }
  }

  async function touchAuthenticate(): Promise<void> {
    if (isAsking.value) return
    isAsking.value = true
    const hasPassed = await passes()
    isAsking.value = false
    // Meanwhile a link may have signed somebody in.
    if (!hasPassed || currentState() !== 'authenticate') return
    showLoading()
    void sendDeviceRecord()
    await go('loadingData', {}, { root: true, reload: true })
  }

  onIonViewDidEnter(touchAuthenticate)

  return { isAsking, touchAuthenticate }
}
