import { onIonViewDidEnter, onIonViewWillEnter, onIonViewWillLeave } from '@ionic/vue'
import dayjs from 'dayjs'
import { computed, onScopeDispose, ref, watch } from 'vue'
import { eventBus } from '@/core/eventBus'
import { screenState, stateParams, stateReloads } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import { phoneEvents } from '@/platform/phoneEvents'
import { SingleModal } from '@/widgets/modals/singleModal'
import { ClockInOut } from './clockInOut/ClockInOut'
import { asksBackend } from './balance/ownAccount'
import { clockingSettings } from './clockingSettings'
import { openClockingDetail } from './detail/openClockingDetail'
import { isDayCapped } from './editLock'
import { EveryMinute } from './EveryMinute'
import { OwnClockings } from './OwnClockings'
import { openTeamDay, openWholeTeam } from './team/openTeamClockings'
import { TeamClockings } from './team/TeamClockings'
import type { TeamDayGroup } from './team/teamDays'
import { WhoIsIn } from './team/WhoIsIn'
import type { ClockingMode } from './validateClocking'
import { VirtualClockings } from './virtual/VirtualClockings'
import { WeekPosition } from './WeekPosition'

/** A day named by a notification; month and "not the team" may be 0 and false. */
function askedDay({ year, month, day, team }: Record<string, unknown>) {
  if ([year, month, day, team].some((value) => value === null || value === undefined)) return undefined
  return { date: new Date(Number(year), Number(month), Number(day)), mode: team ? 'theirs' : 'mine' } as const
}

/** The clocking section: the user's own week or the team's, for as long as the app runs. */
export function ClockingCtrl() {
  const position = WeekPosition()
  /** It lives on behind other screens, where it may load but has nothing to say. */
  let isOnScreen = false
  const shows = (mode: ClockingMode) => ({
    isShown: () => clockingMode.value === mode,
    isOnScreen: () => isOnScreen && clockingMode.value === mode,
  })
  const team = TeamClockings(position, shows('theirs'))
  const { hasATeam, isExternalUser } = team
  const hasBothModes = computed(() => hasATeam.value && !isExternalUser.value)
  const chosenMode = ref<ClockingMode>('mine')
  /** Who has no clockings of his own only sees those of others, and who manages nobody only his own. */
  const clockingMode = computed<ClockingMode>({
    get: () => (hasBothModes.value ? chosenMode.value : isExternalUser.value ? 'theirs' : 'mine'),
    set: (mode) => (chosenMode.value = mode),
  })
  const own = OwnClockings(position, shows('mine'))
  const now = EveryMinute()
  const manualForm = SingleModal()
  const qrCode = SingleModal()
  const pendingApproval = SingleModal()
  const { isOpenToInvolved, showWhoIsIn } = WhoIsIn(team)
  const { toggleClockIn, prepareDialog } = ClockInOut(own)

  const isTodaySelected = computed(() => dayjs(position.selectedDay.value).isSame(now.value, 'day'))
  const hasOwnClockings = computed(() => clockingMode.value === 'mine' && !rootScope.noEmployee)
  const canClock = computed(() => hasOwnClockings.value && isTodaySelected.value)
  /** What was forgotten can be made up for, as long as the company allows it. */
  const canAddClocking = computed(() => {
    const day = position.selectedDay.value
    return (
      hasOwnClockings.value && dayjs(day).isBefore(now.value, 'day') && !isDayCapped(day, clockingSettings())
    )
  })

  async function reload(): Promise<void> {
    // A session that is still loading brings the clockings with it.
    await rootScope.loadDataPromise?.catch(() => {})
    await (clockingMode.value === 'mine' ? own.loadOwnClockings() : team.load())
  }

  const events = () => own.eventSource.value

  async function showClockingDetail(requestId: string | undefined): Promise<void> {
    if (!requestId) return
    const hasChanged = await openClockingDetail(requestId, { editing: { mode: clockingMode.value, events } })
    if (hasChanged) await (clockingMode.value === 'mine' ? own.reloadOwnEmployee() : team.refresh())
  }

  async function manualClockIn(): Promise<void> {
    await manualForm.open(() => import('@/templates/clocking/new-clocking-detail-modal.vue'), {
      day: position.selectedDay.value,
      events,
      reload: own.reloadOwnEmployee,
    })
  }

  async function showPendingApprovalClockings(): Promise<void> {
    // That nobody waits can only be said once the clockings are there.
    if (!team.isWeekKnown.value) await team.load()
    if (!team.isWeekKnown.value) return
    await pendingApproval.open(() => import('@/templates/clocking/pending-approval-modal.vue'), {
      pending: team.pending.value,
      week: asksBackend() ? position.week.value : undefined,
      renewList: team.refresh,
    })
  }

  function enter(): void {
    const params = stateParams()
    const asked = askedDay(params)
    if (asked) {
      clockingMode.value = asked.mode
      position.show(asked.date)
    }
    void reload()
    const { request_id, showModalDetail } = params
    if (asked && showModalDetail && typeof request_id === 'string') void showClockingDetail(request_id)
  }

  // Each side begins with the current week. Before the screen's own reaction, so that nothing loads the old one.
  watch(clockingMode, () => position.show(new Date()), { flush: 'sync' })
  // His own may not have been asked for yet; the team's follow the week.
  watch(clockingMode, (mode) => {
    if (mode === 'mine' && !own.eventSource.value) void reload()
  })

  // Who left the app on today's clockings finds those of the new day in the morning, and the clock button.
  watch(now, (current, before) => {
    if (dayjs(current).isSame(before, 'day')) return
    const { selectedDay, show } = position
    if (dayjs(selectedDay.value).isSame(before, 'day')) show(current)
    // A night's work goes on today, and for yesterday a clocking may be proposed.
    void own.reloadOwnEmployee()
  })

  onIonViewWillEnter(() => {
    isOnScreen = true
    enter()
  })
  onIonViewDidEnter(prepareDialog)
  onIonViewWillLeave(() => (isOnScreen = false))
  const stops = [
    phoneEvents.on('online', () => {
      if ((clockingMode.value === 'mine' ? own : team).hasFailed.value) void reload()
    }),
    stateReloads.on(screenState('clocking'), enter),
    eventBus.on('finishedLoadData', reload),
  ]
  onScopeDispose(() => stops.forEach((stop) => stop()))

  return {
    clockingMode,
    hasBothModes,
    team,
    canSeeWhoIsIn: computed(
      () => isOpenToInvolved.value || (clockingMode.value === 'theirs' && !clockingSettings().hide_who_is_in),
    ),
    showWhoIsIn,
    showTeamClockingDetail: (group: TeamDayGroup) => openTeamDay(group, showClockingDetail),
    showAllTeamsClockingDetail: openWholeTeam,
    showPendingApprovalClockings,
    position,
    own,
    canClock,
    canAddClocking,
    toggleClockIn,
    manualClockIn,
    virtual: VirtualClockings(own.reloadOwnEmployee),
    showQR: () => qrCode.open(() => import('@/templates/clocking/qr-code-modal.vue')),
    showClockingDetail,
    refresh: own.reloadOwnEmployee,
    reload,
  }
}
export type ClockingScreen = ReturnType<typeof ClockingCtrl>
