import type {
  ContractHoursEntry,
  DatedEntry,
  LocationsEntry,
  PositionsEntry,
  QuadrantFilter,
  SkillsEntry,
} from '../types'
import { addDays, readDate } from '../time'

interface DatedLists {
  contract_hours?: ContractHoursEntry[]
  positions?: PositionsEntry[]
  locations?: LocationsEntry[]
  skills?: SkillsEntry[]
}

/**
 * The entries of a dated list that are in force at some moment of the window. Each holds from the day after the one
 * before it ended. The holder's list is put in order on the way.
 */
export function get_objects_in_window_for_employee<F extends keyof DatedLists>(
  holder: DatedLists,
  window: Pick<QuadrantFilter, 'dates'>,
  field: F,
): NonNullable<DatedLists[F]> {
  const entries = sorted_entries(holder[field], field)
  Object.assign(holder, { [field]: entries })
  const { $gte, $lte } = window.dates
  const in_force = entries.filter(({ until }, i) => {
    const previous = entries[i - 1]?.until
    return (!previous || addDays(previous, 1) <= $lte) && (!until || until >= $gte)
  })
  return in_force as NonNullable<DatedLists[F]>
}

function sorted_entries(list: DatedEntry | DatedEntry[] | undefined, field: keyof DatedLists): DatedEntry[] {
  const entries = [list ?? []].flat().filter((entry) => !!(entry as DatedLists | null)?.[field])
  for (const entry of entries) entry.until = readDate(entry.until)
  return entries.sort((a, b) => (a.until?.getTime() ?? Infinity) - (b.until?.getTime() ?? Infinity) || 0)
}
