import { goBack, stateParams } from '@/core/navigation'

/** The screen that shows the form, survey or test which its address names. */
export function FormRequestHostCtrl() {
  const { id } = stateParams() as { id: string }
  return { id, goBack: () => goBack() }
}
