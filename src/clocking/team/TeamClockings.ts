import dayjs from 'dayjs'
import { computed, ref, shallowRef, watch } from 'vue'
import { KindOfEmployeeService } from '@/core/AccessHelpers'
import { isItMe } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import { nextTurn } from '@/core/slices'
import type { Employee } from '@/core/types'
import { t } from '@/l10n/translator'
import { LoadDataService } from '@/shell/session/LoadDataService'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { clockingSettings } from '../clockingSettings'
import { dayKey } from '../dayIndex'
import type { Week } from '@/core/weeks'
import type { WeekPosition } from '../WeekPosition'
import { managedPeople } from './managedPeople'
import { readTeamWeek } from './readTeamWeek'
import { pendingClockings, teamDays, type TeamDayGroup, type TeamDays, type TeamMember } from './teamDays'

/** An answer that never comes must not keep the screen waiting. */
const longestWait = 10_000

/** What is already on the phone is also shown beside the week, where a swipe brings it in. */
const withNeighbours = ({ start, end }: Week): Week => ({
  start: dayjs(start).subtract(7, 'day').toDate(),
  end: dayjs(end).add(7, 'day').toDate(),
})

/** The clockings of the people whom the user manages: from their records or, where the company says so, from the backend. */
export function TeamClockings({ week }: Pick<WeekPosition, 'week'>, isShown: () => boolean) {
  const isExternalUser = computed(() => KindOfEmployeeService.isExternal())
  const managed = computed(() =>
    managedPeople({
      employee: rootScope.employee,
      isExternal: isExternalUser.value,
      teams: rootScope.company?.teams,
      people: rootScope.all_people_unique,
    }),
  )
  /** Without the user, and without those who have left. */
  const people = computed(() =>
    (rootScope.all_people_unique ?? []).filter(
      ({ _id, ceaseDate, deleteDate }) => managed.value.has(_id) && !ceaseDate && !deleteDate && !isItMe(_id),
    ),
  )

  const days = shallowRef<TeamDays>(new Map())
  const members = shallowRef<readonly TeamMember[]>([])
  const isLoading = ref(false)
  const pending = computed(() => pendingClockings(members.value))

  async function loadMembers(asked: Week): Promise<readonly TeamMember[]> {
    if (!clockingSettings().mobile_quadrant_backend || !people.value.length) return people.value
    const present = new Set(people.value.map(({ _id }) => _id))
    const answered = await readTeamWeek(asked, [...managed.value])
    return answered.filter(({ _id }) => present.has(_id))
  }

  let latest = 0

  async function showWeek(): Promise<void> {
    const own = ++latest
    const asked = week.value
    isLoading.value = true
    try {
      // What the user has tapped is drawn first: to ask for a whole company takes a while, too.
      await nextTurn()
      if (own !== latest) return
      const loaded = await loadMembers(asked)
      if (own !== latest) return
      const isOnPhone = loaded === people.value
      const found = await teamDays(loaded, isOnPhone ? withNeighbours(asked) : asked)
      if (own !== latest) return
      members.value = loaded
      days.value = found
    } catch {
      console.log("The team's clockings could not be loaded")
      if (own === latest && !rootScope.noNetwork) showErrorMessage(t('toasts.clocking_load_fail'))
    } finally {
      if (own === latest) isLoading.value = false
    }
  }

  let running: { week: Week; people: readonly Employee[]; ended: Promise<void> } | undefined

  /** Entering the screen and its new week both ask; the backend is asked once. */
  function load(): Promise<void> {
    if (running?.week === week.value && running.people === people.value) return running.ended
    const own = { week: week.value, people: people.value, ended: showWeek() }
    running = own
    return own.ended.finally(() => {
      if (running === own) running = undefined
    })
  }

  function forget(): void {
    latest++
    running = undefined
    isLoading.value = false
    members.value = []
    days.value = new Map()
  }

  async function readPeople(): Promise<void> {
    await LoadDataService.loadEmployees()
    await load()
  }

  /** Reads the people and their week again; whoever waits is released in any case. */
  async function refresh(): Promise<void> {
    isLoading.value = true
    try {
      await Promise.race([readPeople(), new Promise((resolve) => setTimeout(resolve, longestWait))])
    } catch {
      isLoading.value = false
      showErrorMessage(t('toasts.error_try_again'))
    }
  }

  // What is left of another company must not show while its own team loads.
  watch(() => rootScope.company?._id, forget)
  watch([people, week], () => isShown() && load())

  return {
    isExternalUser,
    hasATeam: computed(() => managed.value.size > 0),
    people,
    pending,
    isLoading,
    load,
    refresh,
    clockingsOn: (day: Date): readonly TeamDayGroup[] => days.value.get(dayKey(day)) ?? [],
  }
}
export type TeamClockings = ReturnType<typeof TeamClockings>
