import { computed, ref } from 'vue'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { t } from '@/l10n/translator'
import { biometrics } from '@/platform/biometrics'
import { isOwnerChecked } from '@/signin/ownerCheck'
import { showErrorMessage } from '@/widgets/messages/toasts'

/** Outlives the screen, so that the switch stands right from the start when it is opened again. */
const hasSensor = ref(true)

async function lookForSensor(): Promise<void> {
  hasSensor.value = (await biometrics.state().catch(() => 'missing')) !== 'missing'
}

/** The switch that has finger or face checked at each start. */
export function ownerCheckSwitch() {
  const isWanted = ref(isOwnerChecked())
  void lookForSensor()

  async function toggle(isOn: boolean): Promise<void> {
    if (isOn) await lookForSensor()
    // Without a sensor the next start would check nothing, and let anybody in.
    if (isOn && !hasSensor.value) return showErrorMessage(t('toasts.no-biometrics'))
    isWanted.value = isOn
    persistentStorage.set('touchIdEnabled', isOn)
    // A switch is often turned twice.
    setTimeout(() => void backUpSettings(), 1000)
  }

  return { isOn: computed(() => isWanted.value && hasSensor.value), toggle }
}
