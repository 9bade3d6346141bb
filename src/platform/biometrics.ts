import { isAndroid } from './device'
import { scriptedOr } from './scriptedPhone'

/**
 * Whether the phone can check its owner. "locked-out" is a check that refuses to run, as after too many failed
 * tries; "missing" means that there is no sensor or nobody has set it up.
 */
export type BiometricState = 'available' | 'locked-out' | 'missing'

export interface Biometrics {
  state(): Promise<BiometricState>
  /** Asks for finger or face, on Android also for the phone's own code instead. Fails when the check does not pass. */
  verify(prompt: string): Promise<void>
}

const plugin = () => import('@aparajita/capacitor-biometric-auth')

export const biometrics = scriptedOr<Biometrics>('biometrics', {
  async state() {
    const { BiometricAuth, BiometryErrorType } = await plugin()
    const { isAvailable, biometryTypes, code } = await BiometricAuth.checkBiometry()
    if (isAvailable) return 'available'
    if (code === BiometryErrorType.biometryLockout) return 'locked-out'
    // Android has no word for a lock: a sensor that is set up merely reports itself as unavailable.
    const refuses = isAndroid() && biometryTypes.length > 0 && code !== BiometryErrorType.biometryNotEnrolled
    return refuses ? 'locked-out' : 'missing'
  },
  async verify(prompt) {
    const { BiometricAuth } = await plugin()
    await BiometricAuth.authenticate({
      reason: prompt,
      allowDeviceCredential: isAndroid(),
      iosFallbackTitle: '',
    })
  },
})
