import { computed, ref, shallowRef, toRaw, watch } from 'vue'
import { fromUTC } from '@/core/dates'
import { cached_quadrant_service2 } from '@/core/dayFigures'
import { renewOwnRecord } from '@/core/renewOwnRecord'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import type { AggregationMap } from '@/quadrant/types'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { presenceOf, type ClockingRequest, type ClockingWeekEvent, type Presence } from './ClockingRequest'
import { clockingSettings } from './clockingSettings'
import { byDay, dayKey } from './dayIndex'
import { requestEngineWeek, withDaysAround } from './engineWeek'
import { carriedOver, isDuring, toClockingWeekEvents } from './toClockingWeekEvents'
import type { WeekPosition } from './WeekPosition'
import { isWithin, type Week } from '@/core/weeks'

/** The user's own clockings: from his record, or a week at a time from the backend where the company says so. */
export function OwnClockings(
  { week }: Pick<WeekPosition, 'week'>,
  { isShown, isOnScreen }: { isShown: () => boolean; isOnScreen: () => boolean },
) {
  /** Absent until something has been loaded. */
  const eventSource = shallowRef<ClockingWeekEvent[]>()
  const isLoading = ref(false)
  /** The week could not be loaded: nobody knows whether there are clockings. */
  const hasFailed = ref(false)
  const isClockedIn = ref(false)
  const currentRequestId = ref<string>()
  /** A week as the backend counts it. */
  const counted = shallowRef<{ week: Week; days: AggregationMap }>()

  const days = computed(() => byDay(eventSource.value ?? [], ({ startTime }) => startTime))

  const asksBackend = () => Boolean(clockingSettings().mobile_quadrant_backend)

  let listed: readonly Presence[] = []

  function show(presences: readonly Presence[], coversToday = true): void {
    listed = presences
    const { events, open } = toClockingWeekEvents(presences)
    eventSource.value = events
    // A week of the past says nothing about now.
    if (!coversToday) return
    isClockedIn.value = Boolean(open)
    currentRequestId.value = open?.request_id
  }

  /** Lists what has just been stored, before a slow network brings it with all the rest. */
  function showStored(clocking: ClockingRequest): void {
    // A notification may have led the user to another company, where he is another employee.
    if (clocking.employees_id !== rootScope.employee?._id) return
    const others = listed.filter(({ request_id }) => request_id !== clocking._id)
    show([...others, presenceOf(clocking)])
  }

  async function loadWeekFromBackend(): Promise<void> {
    const asked = week.value
    const employeeId = rootScope.employee?._id
    isLoading.value = true
    hasFailed.value = false
    try {
      const { workers } = await requestEngineWeek(withDaysAround(asked))
      // Another week or another user is on the screen by now.
      if (week.value !== asked || rootScope.employee?._id !== employeeId) return
      const worker = workers.find(({ _id }) => _id === employeeId)
      counted.value = { week: asked, days: worker?.days ?? {} }
      const clockings = worker?.events.filter(({ request_type }) => request_type === 'clocking') ?? []
      const presences = clockings
        .map((event) => ({
          ...event,
          startDate: fromUTC(event.startDate),
          stopDate: fromUTC(event.stopDate),
          type: event.request_type,
        }))
        .filter((presence) => isDuring(asked, presence))
      const now = new Date()
      const all = toRaw(rootScope.employee)?.presences ?? []
      show([...carriedOver(asked, all, presences), ...presences], asked.start <= now && now <= asked.end)
    } catch {
      console.log('The clockings of the week could not be loaded')
      if (week.value !== asked) return
      hasFailed.value = true
      // Where there is nothing to show, the screen itself says why.
      if (counted.value?.week === asked && isOnScreen()) showErrorMessage(t('toasts.clocking_load_fail'))
    } finally {
      if (week.value === asked) isLoading.value = false
    }
  }

  async function loadOwnClockings(): Promise<void> {
    if (asksBackend()) await loadWeekFromBackend()
    else show(toRaw(rootScope.employee)?.presences ?? [])
  }

  /**
   * Reads the user's record and with it his clockings again, once nothing is `moving` any more. Tells whether the record
   * could be read.
   */
  async function reloadOwnEmployee(moving?: Promise<unknown>): Promise<boolean> {
    let isRead = false
    try {
      isRead = await renewOwnRecord(moving)
      if (!isRead) return false
    } catch {
      console.log('The employee could not be read again')
      // What is open has gone on all the same, perhaps into a new day.
      if (asksBackend()) return false
    }
    await loadOwnClockings()
    return isRead
  }

  watch(week, () => {
    if (isShown() && asksBackend()) void loadWeekFromBackend()
  })

  return {
    eventSource,
    isLoading,
    hasFailed,
    isClockedIn,
    currentRequestId,
    showStored,
    loadOwnClockings,
    reloadOwnEmployee,
    /** The latest first. */
    clockingsOn: (day: Date) => [...(days.value.get(dayKey(day)) ?? [])].reverse(),
    /** Whether the shown week can be told to be empty. */
    isKnown: computed(() =>
      asksBackend() ? counted.value?.week === week.value : Boolean(eventSource.value),
    ),
    /** Nothing while they are not known. */
    workedHoursOn(day: Date): number | undefined {
      if (!asksBackend()) {
        const figures = cached_quadrant_service2(day)
        return figures && (figures.worked_hours ?? 0)
      }
      const { week: known, days: figures } = counted.value ?? {}
      return known && isWithin(day, known) ? (figures![dayKey(day)]?.worked_hours ?? 0) : undefined
    },
  }
}
export type OwnClockings = ReturnType<typeof OwnClockings>
