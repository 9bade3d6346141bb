import { computed } from 'vue'
import { go, screenState } from '@/core/navigation'
import { isItMe } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import type { Employee } from '@/core/types'
import { useRecordSearch } from '@/widgets/lists/recordSearch'

/** The people of the user's companies but for himself and those who have left, found by any text of theirs. */
export function useColleagues() {
  const colleagues = computed(() =>
    (rootScope.all_people_unique ?? []).filter(({ _id, ceaseDate }) => !ceaseDate && !isItMe(_id)),
  )
  return useRecordSearch(() => colleagues.value)
}

export const showPersonDetail = ({ _id }: Employee): Promise<void> =>
  go(screenState('people-detail'), { id: _id })
