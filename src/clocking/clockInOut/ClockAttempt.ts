import { computed, markRaw, reactive, ref, shallowRef } from 'vue'
import { atMost } from '@/core/atMost'
import { rootScope } from '@/core/rootScope'
import type { EmployeePolicies } from '@/quadrant/types'
import { newRequestTemplate } from '@/requests/rules/newRequestTemplate'
import { ClockingPickers } from '../ClockingPickers'
import { clockingRecords } from '../clockingRecords'
import type { ClockingRequest } from '../ClockingRequest'
import {
  assignDefaultApprovers,
  exceedsEffectiveTimeLimit,
  requireEffectiveClocking,
  requireProjectIfNeeded,
} from '../clockingRules'
import { clockingSettings } from '../clockingSettings'
import { find_location } from '../LocationService'
import type { OwnClockings } from '../OwnClockings'
import { showClockingFault } from '../validateClocking'
import { completeClocking } from './completeClocking'
import { PositionReading } from './PositionReading'
import { settlePlace, type Direction, type Place } from './place'
import { ClockingSave, clockingSent } from './ClockingSave'
import { keepTyped, restoreTyped } from './typedFields'

function newClocking(pressedAt: Date): ClockingRequest {
  const clocking = newRequestTemplate.clocking!(rootScope.employee) as ClockingRequest
  clocking.data.clockingStartDate = pressedAt
  if (clockingSettings().reconcile_clocking_schedule) clocking.data.clocking_reason = 'regular_schedule'
  assignDefaultApprovers(clocking)
  return clocking
}

/**
 * One attempt to clock in or out, from the tap on the clock button until its dialog closes. The dialog opens at once,
 * on what is known; whether there is a clocking to end is asked meanwhile.
 */
export function ClockAttempt(own: OwnClockings, policies: EmployeePolicies, close: () => Promise<void>) {
  const pressedAt = new Date()
  const settings = clockingSettings()
  const { company } = rootScope
  const mayRoam = Boolean(policies.itinerant_policy?.enabled || settings.hide_clocking_location)

  const direction = ref<Direction>(own.isClockedIn.value ? 'out' : 'in')
  const clocking = ref<ClockingRequest>()
  const place = shallowRef<Place>()
  const isReady = ref(false)
  const save = ClockingSave(own, direction, close)

  function settle(found?: Place): void {
    if (found) place.value = found
    if (clocking.value && place.value) settlePlace(clocking.value, direction.value, place.value, mayRoam)
  }

  const reading = PositionReading(Boolean(settings.hide_clocking_location), {
    moved(position) {
      // What is being sent must not change under way.
      if (save.isSaving.value) return
      const match = find_location(rootScope.company, position, rootScope.employee)
      settle(match ? { is: 'matched', match } : { is: 'elsewhere' })
    },
    timeIsUp: () => settle({ is: 'unknown' }),
  })

  let forgetTyped = () => {}

  function show(record: ClockingRequest): void {
    restoreTyped(record)
    clocking.value = record
    forgetTyped()
    forgetTyped = keepTyped(record, () => clocking.value)
    settle()
  }

  /** Fails when the clocking to end cannot be read. */
  async function prepare(opening: Promise<unknown>): Promise<void> {
    if (direction.value === 'in') show(newClocking(pressedAt))
    const known = own.currentRequestId.value
    const open = known ? clockingRecords.detail(known) : undefined
    open?.catch(() => {})
    // On a slow line, what is known of the user has to do.
    await atMost(clockingSent())
    await atMost(own.reloadOwnEmployee(opening))

    // Another phone or a kiosk may have been used since.
    direction.value = own.isClockedIn.value ? 'out' : 'in'
    const current = own.currentRequestId.value
    if (direction.value === 'out') {
      const record = await (current === known && open ? open : clockingRecords.detail(current ?? ''))
      record.data.clockingStopDate = new Date()
      show(record)
    } else if (!clocking.value) {
      show(newClocking(pressedAt))
    }
    isReady.value = true
  }

  async function confirm(): Promise<void> {
    if (!clocking.value) return
    if (exceedsEffectiveTimeLimit(clocking.value, settings)) {
      return showClockingFault('max_effective', settings)
    }
    const sent = completeClocking(clocking.value, {
      direction: direction.value,
      pressedAt,
      position: reading.position.value,
      isForbidden: reading.isForbidden.value,
      mayRoam,
    })
    // A notification may have led the user to another company meanwhile.
    if (rootScope.company?._id !== company?._id) sent.companies_id = company?._id
    await save.store(sent)
  }

  /** Also while that is only certain to happen: somebody who clocks in without a position. */
  const needsApproval = computed(
    () =>
      clocking.value?.subtype === 'manual' ||
      (direction.value === 'in' && reading.isSettled.value && !reading.position.value && !mayRoam),
  )

  const canConfirm = computed(
    () =>
      isReady.value &&
      clocking.value !== undefined &&
      reading.isSettled.value &&
      !requireProjectIfNeeded(clocking.value, settings) &&
      (direction.value === 'in' || !requireEffectiveClocking(clocking.value, settings)),
  )

  return reactive({
    direction,
    clocking,
    place,
    mayRoam,
    settings,
    companyName: company?.name,
    isReady,
    canConfirm,
    needsApproval,
    isSaving: save.isSaving,
    ...reading,
    pickers: markRaw(ClockingPickers({ stopPosition: reading.stop })),
    prepare,
    confirm,
    end() {
      reading.stop()
      forgetTyped()
    },
  })
}
export type ClockAttempt = ReturnType<typeof ClockAttempt>
