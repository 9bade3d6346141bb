import dayjs from 'dayjs'
import { computed, ref, shallowRef, watch } from 'vue'
import { atMost } from '@/core/atMost'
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
import { isWithin, type Week } from '@/core/weeks'
import type { WeekPosition } from '../WeekPosition'
import { managedPeople } from './managedPeople'
import { readTeamWeek } from './readTeamWeek'
import { pendingClockings, teamDays, type TeamDayGroup, type TeamDays, type TeamMember } from './teamDays'

/** What is already on the phone is also shown beside the week, where a swipe brings it in. */
const withNeighbours = ({ start, end }: Week): Week => ({
  start: dayjs(start).subtract(7, 'day').toDate(),
  end: dayjs(end).add(7, 'day').toDate(),
})

/** The clockings of the people whom the user manages: from their records or, where the company says so, from the backend. */
export function TeamClockings(
  { week }: Pick<WeekPosition, 'week'>,
  { isShown, isOnScreen }: { isShown: () => boolean; isOnScreen: () => boolean },
) {
  const isExternalUser = computed(() => KindOfEmployeeService.isExternal())
  const managed = computed(() =>
    managedPeople({
      employee: rootScope.employee,
      isExternal: isExternalUser.value,
      teams: rootScope.company?.teams,
      people: rootScope.all_people_unique,
    }),
  )
  /**
   * Without the user, and without those who have left. It stays the same list while it holds the same people: the company's
   * is renewed with every photo that arrives, and each time the backend would be asked for the week again.
   */
  const people = computed<readonly Employee[]>((known) => {
    const present = (rootScope.all_people_unique ?? []).filter(
      ({ _id, ceaseDate, deleteDate }) => managed.value.has(_id) && !ceaseDate && !deleteDate && !isItMe(_id),
    )
    const isSame =
      known?.length === present.length && present.every((person, place) => person === known[place])
    return isSame ? known : present
  })

  const days = shallowRef<TeamDays>(new Map())
  /** What `days` covers; others may hold clockings as well. */
  const known = shallowRef<Week>()
  const isKnown = (day: Date) => Boolean(known.value && isWithin(day, known.value))
  /** The week could not be loaded: nobody knows whether there are clockings. */
  const hasFailed = ref(false)
  const members = shallowRef<readonly TeamMember[]>([])
  const isLoading = ref(false)
  const pending = computed(() => pendingClockings(members.value))

  async function loadMembers(asked: Week, isWanted: () => boolean): Promise<readonly TeamMember[]> {
    if (!clockingSettings().mobile_quadrant_backend || !people.value.length) return people.value
    const present = new Set(people.value.map(({ _id }) => _id))
    const answered = await readTeamWeek(asked, [...managed.value], isWanted)
    return answered.filter(({ _id }) => present.has(_id))
  }

  let latest = 0

  async function showWeek(): Promise<void> {
    const own = ++latest
    const asked = week.value
    isLoading.value = true
    hasFailed.value = false
    try {
      // What the user has tapped is drawn first: to ask for a whole company takes a while, too.
      await nextTurn()
      if (own !== latest) return
      const loaded = await loadMembers(asked, () => own === latest)
      if (own !== latest) return
      const isOnPhone = loaded === people.value
      const range = isOnPhone ? withNeighbours(asked) : asked
      const found = await teamDays(loaded, range)
      if (own !== latest) return
      members.value = loaded
      days.value = found
      known.value = range
    } catch {
      console.log("The team's clockings could not be loaded")
      if (own !== latest) return
      hasFailed.value = true
      // Where there is nothing to show, the screen itself says why.
      if (isKnown(asked.start) && isOnScreen()) showErrorMessage(t('toasts.clocking_load_fail'))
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
    known.value = undefined
    hasFailed.value = false
  }

  async function readPeople(): Promise<void> {
    await LoadDataService.loadEmployees()
    await load()
  }

  /** Reads the people and their week again; whoever waits is released in any case. */
  async function refresh(): Promise<void> {
    isLoading.value = true
    try {
      await atMost(readPeople())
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
    hasFailed,
    /** Whether the shown week can be told to be empty. */
    isWeekKnown: computed(() => isKnown(week.value.start)),
    load,
    refresh,
    clockingsOn: (day: Date): readonly TeamDayGroup[] => days.value.get(dayKey(day)) ?? [],
    /** How many were at work; nothing while that is not known. */
    countOn: (day: Date) => (isKnown(day) ? (days.value.get(dayKey(day))?.length ?? 0) : undefined),
  }
}
export type TeamClockings = ReturnType<typeof TeamClockings>
