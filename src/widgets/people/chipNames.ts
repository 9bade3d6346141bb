import { forceArray } from '@/core/lookup'
import { getFullNameFromEmployee, getFullNameFromIdByList } from '@/core/people'
import type { Employee } from '@/core/types'

const longestName = 22

/** People's names for chips: of those stored with a record, or else of those whom the ids refer to. */
export const chipNames = (
  people: readonly Employee[] | undefined,
  ids: readonly string[],
  historic?: readonly Employee[] | Employee | null,
): (string | undefined)[] =>
  forceArray(historic as Employee[] | Employee | null)?.map((person) =>
    getFullNameFromEmployee(person, longestName, true),
  ) ?? ids.map((id) => getFullNameFromIdByList(people, id, true, longestName))
