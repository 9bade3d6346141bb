import { shallowRef } from 'vue'

export type WizardContext = Record<string, unknown>

/** Whether a step may be entered or left; a promise may answer later. */
export type StepCheck = boolean | ((context: WizardContext) => unknown)

export interface MobileStep {
  readonly wzTitle?: string
  /** The step is left out while this is "true". */
  readonly disabled: string
  readonly description?: string
  readonly wzData?: unknown
  readonly canenter?: StepCheck
  readonly canexit?: StepCheck
  completed: boolean
  current: boolean
}

export interface WizardEvents {
  selected(step: MobileStep, index: number, isFirst: boolean): void
  finish(): void
}

export type StepWizard = ReturnType<typeof createWizard>

async function mayPass(check: StepCheck | undefined, context: WizardContext): Promise<boolean> {
  if (check === undefined) return true
  if (typeof check !== 'function') return check
  const answer = check(context)
  return answer instanceof Promise ? Boolean(await answer) : answer === true
}

/** The steps of a wizard and the one that is shown. Positions count only the steps that are not left out. */
export function createWizard(name: string, events: WizardEvents) {
  const mobile_steps = shallowRef<readonly MobileStep[]>([])
  const selectedMobileStep = shallowRef<MobileStep>()
  const context: WizardContext = {}

  const getEnabledSteps = () => mobile_steps.value.filter(({ disabled }) => disabled !== 'true')
  const indexOf = (step: MobileStep | undefined) => (step ? getEnabledSteps().indexOf(step) : -1)
  const selectedIndex = () => indexOf(selectedMobileStep.value)

  function select(step: MobileStep): void {
    const isFirst = !selectedMobileStep.value
    selectedMobileStep.value = step
    events.selected(step, indexOf(step), isFirst)
  }

  async function askAndMove(step: MobileStep): Promise<void> {
    const from = selectedIndex()
    const left = getEnabledSteps()[Math.max(from, 0)]
    const isBackwards = indexOf(step) < from
    const answers = await Promise.all([
      isBackwards || mayPass(left?.canexit, context),
      mayPass(step.canenter, context),
    ])
    if (answers.every(Boolean)) select(step)
  }

  function moveTo(step: MobileStep | undefined): void {
    if (!step) return
    if (!selectedMobileStep.value) return select(step)
    // A check that fails has not agreed to the move.
    askAndMove(step).catch((failure: unknown) => console.error('wizard', name, failure))
  }

  function indexBehind(): number {
    const index = selectedIndex()
    if (index === 0) throw new Error("Can't go back. It's already in step 0")
    return Math.max(index - 1, 0)
  }

  const wizard = {
    name,
    context,
    getEnabledSteps,
    currentMobileStep: () => selectedMobileStep.value,
    currentMobileStepTitle: () => selectedMobileStep.value?.wzTitle,
    currentMobileStepDescription: () => selectedMobileStep.value?.description,
    currentMobileStepNumber: () => selectedIndex() + 1,
    totalStepCount: () => getEnabledSteps().length,
    /** Counts those left out too. */
    registeredCount: () => mobile_steps.value.length,

    addMobileStep(step: MobileStep): void {
      mobile_steps.value = [...mobile_steps.value, step]
      const enabled = getEnabledSteps()
      if (enabled.length === 1) moveTo(enabled[0])
    },

    /** By position, counted from 0, or by title. */
    goTo(target: number | string): void {
      const enabled = getEnabledSteps()
      moveTo(
        typeof target === 'number' ? enabled[target] : enabled.findLast(({ wzTitle }) => wzTitle === target),
      )
    },

    /** Goes forward to a position as if the steps before it had been taken; position 0 is no such step. */
    goToStep(index: number): void {
      const enabled = getEnabledSteps()
      const step = enabled[index]
      if (!index || !step) return
      for (const passed of enabled.slice(0, index)) passed.completed = true
      step.current = true
      moveTo(step)
    },

    next(): void {
      const step = selectedMobileStep.value
      if (!step) return
      const enabled = getEnabledSteps()
      const index = enabled.indexOf(step)
      step.completed = true
      step.current = false
      if (index === enabled.length - 1) return wizard.finish()
      enabled[index + 1].current = true
      moveTo(enabled[index + 1])
    },

    previous: () => moveTo(getEnabledSteps()[indexBehind()]),

    cancel(): void {
      indexBehind()
      wizard.goTo(0)
    },

    reset(): void {
      for (const step of getEnabledSteps()) step.completed = false
      wizard.goTo(0)
    },

    finish: () => events.finish(),

    /** Opens a stored record with every step done, or takes back what lies ahead. */
    markAll(isCompleted: boolean): void {
      const from = isCompleted ? 0 : Math.max(selectedIndex(), 0)
      for (const step of getEnabledSteps().slice(from)) step.completed = isCompleted
    },

    /** Back by a tap on a mark; never forward, and no longer once the outcome is shown. */
    tap(step: MobileStep): void {
      if (wizard.canTap(step)) moveTo(step)
    },
    canTap(step: MobileStep): boolean {
      const index = selectedIndex()
      return index !== getEnabledSteps().length - 1 && indexOf(step) <= index
    },
  }
  return wizard
}
