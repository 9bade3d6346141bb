import type { Component } from 'vue'
import type { CodeRow, Company, GpsLocation, PolicyOption, Project } from '@/core/types'
import { SingleModal } from '../modals/singleModal'

/** What each picker lists, and what it needs from the screen that opens it. */
interface Pickers {
  allowance_type: { entry: CodeRow }
  clocking_reason: { entry: { code: string } }
  coin: { entry: CodeRow }
  expenseCategory: { entry: CodeRow }
  gps_locations: { entry: GpsLocation }
  location: { entry: PolicyOption }
  overtimeType: { entry: PolicyOption; needs: { overtimeTypes: readonly PolicyOption[] | undefined } }
  project: {
    entry: Project
    needs: {
      onlyCurrentEmployeeProjects: (project: Project) => boolean
      /** Offers to clear the selection, which leaves the picker open. */
      onRemoveSelectedProject?: () => void
    }
  }
}
export type PickerCode = keyof Pickers
export type PickerEntry<Code extends PickerCode> = Pickers[Code]['entry']

type PickerOptions<Code extends PickerCode> = {
  /** Whose lists they are, where that is not the active company. */
  company?: Company
  /** The entry chosen last on the screen. */
  selected?: PickerEntry<Code>
  onSelect: (entry: PickerEntry<Code>) => void
} & (Pickers[Code] extends { needs: infer Needs } ? Needs : object)

const templates = import.meta.glob<{ default: Component }>('../../templates/picker_codes/*.vue')
const modal = SingleModal()

/** Lets the user pick one entry of a code list; completes when the picker is gone, whether or not one was picked. */
export async function openCodePicker<Code extends PickerCode>(
  code: Code,
  options: PickerOptions<Code>,
): Promise<void> {
  const { closed } = await modal.open(templates[`../../templates/picker_codes/${code}.vue`], options)
  await closed
}
