import type { StepWizard } from './stepWizard'

const defaultName = 'wizard'
const wizards = new Map<string, StepWizard>()

/** The open wizards by name, for the screens that move them. */
export const WizardHandler = {
  defaultName,
  addWizard: (name: string, wizard: StepWizard) => void wizards.set(name, wizard),
  /** A newer wizard of the same name stays. */
  removeWizard(wizard: StepWizard): void {
    if (wizards.get(wizard.name) === wizard) wizards.delete(wizard.name)
  },
  wizard: (name = defaultName): StepWizard | undefined => wizards.get(name),
}
