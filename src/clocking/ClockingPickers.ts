import { toRaw } from 'vue'
import { findBy } from '@/core/lookup'
import { isItMe } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import { openCodePicker } from '@/widgets/fields/codePickers'
import { bookableProjects } from './bookableProjects'
import type { ClockingRequest } from './ClockingRequest'

type MatchField = 'start_location_match' | 'stop_location_match'

/** The backend calls a clocking done that is still to be ended, and with its end it gets its place and its project. */
const isUndecided = ({ status, data }: ClockingRequest) => status === 'pending' || !data.stopDate

export interface PickersHost {
  /** The clocking shown in the detail may be too old to be changed; a new one never is. */
  isLocked?: (clocking: ClockingRequest) => boolean
  /** The clocking as it is on the screen: a save that is answered while the picker is open replaces the record. */
  current?: () => ClockingRequest
  /** Stores a pick at once; without it, or for a new clocking, the form does so with all the rest. */
  store?: (clocking: ClockingRequest) => unknown
  /** The phone's next position would overwrite a workplace that was picked by hand. */
  stopPosition?: () => void
}

/** The workplace, the project and the reason of a clocking, each chosen from the company's list. */
export function ClockingPickers(host: PickersHost = {}) {
  const current = (clocking: ClockingRequest) => host.current?.() ?? clocking
  function store(clocking: ClockingRequest) {
    if (clocking._id) void host.store?.(clocking)
  }

  const isOpen = (clocking: ClockingRequest) =>
    !host.isLocked?.(clocking) && (!clocking._id || (isUndecided(clocking) && isItMe(clocking.employees_id)))

  async function pickLocation(clocking: ClockingRequest, field?: MatchField): Promise<void> {
    if (!isOpen(clocking)) return
    host.stopPosition?.()
    await openCodePicker('gps_locations', {
      selected: findBy(
        rootScope.company?.parametrization.gps_locations,
        '_id',
        clocking.data[field ?? 'start_location_match']?._id,
      ),
      onSelect(place) {
        const fields: MatchField[] = field ? [field] : ['start_location_match', 'stop_location_match']
        const chosenFor = current(clocking)
        for (const name of fields) chosenFor.data[name] = { ...toRaw(place) }
        store(chosenFor)
      },
    })
  }

  async function pickProject(clocking: ClockingRequest): Promise<void> {
    if (!isOpen(clocking)) return
    const codes = bookableProjects(clocking)
    let isRemoved = false
    await openCodePicker('project', {
      selected: findBy(rootScope.company?.projects, 'accountProject', clocking.data.clocking_project),
      onlyCurrentEmployeeProjects: ({ accountProject }) => codes?.includes(accountProject) ?? false,
      onRemoveSelectedProject() {
        delete current(clocking).data.clocking_project
        isRemoved = true
      },
      onSelect({ accountProject }) {
        const chosenFor = current(clocking)
        chosenFor.data.clocking_project = accountProject
        isRemoved = false
        store(chosenFor)
      },
    })
    // The picker stays open after a removal, so that another project can take its place.
    if (isRemoved) store(current(clocking))
  }

  /** A reason travels with the next save of the clocking. */
  async function pickClockingReason(clocking: ClockingRequest): Promise<void> {
    if (!isOpen(clocking)) return
    await openCodePicker('clocking_reason', {
      onSelect({ code }) {
        current(clocking).data.clocking_reason = code
      },
    })
  }

  return { pickLocation, pickProject, pickClockingReason }
}
export type ClockingPickers = ReturnType<typeof ClockingPickers>
