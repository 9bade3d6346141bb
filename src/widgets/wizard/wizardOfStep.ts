import { inject, provide, type InjectionKey } from 'vue'
import type { StepWizard } from './stepWizard'

const key: InjectionKey<StepWizard> = Symbol('wizard')

export const provideWizard = (wizard: StepWizard) => provide(key, wizard)

/** The wizard around a step or a button. */
export function enclosingWizard(): StepWizard {
  const wizard = inject(key)
  if (!wizard) throw new Error('This belongs inside a wizard')
  return wizard
}
