import { keepUnsent, takeUnsent } from '@/held/unsent'
import type { ClockingRequest } from '../ClockingRequest'

/** What the user adds to a clocking; its times and places are the phone's. */
export const typedFields = ({ type, tasks, related_employees_id, data }: ClockingRequest) => ({
  type,
  tasks,
  related_employees_id,
  data: {
    description: data.description,
    clocking_project: data.clocking_project,
    clocking_reason: data.clocking_reason,
    non_effective_time_clocking: data.non_effective_time_clocking,
    effective_time_clocking_hours_date: data.effective_time_clocking_hours_date,
    non_effective_time_clocking_hours_date: data.non_effective_time_clocking_hours_date,
  },
})

const kindOf = ({ _id }: ClockingRequest) => `clock-${_id ?? 'in'}`

/** Writes into the clocking what the user had typed before his session ended. */
export function restoreTyped(clocking: ClockingRequest): void {
  const typed = takeUnsent(kindOf(clocking))
  if (!typed) return
  const { data, ...rest } = typed
  Object.assign(clocking, rest)
  Object.assign(clocking.data, data)
}

/** Keeps it should the session end; the function that it gives forgets about it. */
export const keepTyped = (clocking: ClockingRequest, shown: () => ClockingRequest | undefined) =>
  keepUnsent(kindOf(clocking), () => {
    const written = shown()
    return written && typedFields(written)
  })
