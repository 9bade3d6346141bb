import { ref, shallowRef } from 'vue'
import { isAndroid } from '@/platform/device'
import { openPositionSettings } from '@/platform/phoneSettings'
import { followPosition, isPositionForbidden, type Position } from '@/platform/position'
import type { GpsPosition } from '../ClockingRequest'

/** Nobody waits longer in a doorway. */
const longestWait = 10_000
/** Metres. Satellites tell the place better than this, the mobile network hardly ever. */
const satelliteAccuracy = 50

function asStored({ latitude, longitude, accuracy }: Position): GpsPosition {
  const provider = isAndroid() && { provider: accuracy <= satelliteAccuracy ? 'gps' : 'network' }
  return { lat: latitude, lon: longitude, ...provider }
}

interface Listener {
  /** Every position until the time is up. */
  moved(position: GpsPosition): void
  timeIsUp(): void
}

/** Where the phone is, from when the dialog opens until it closes. Each attempt has a reading of its own. */
export function PositionReading(isHidden: boolean, { moved, timeIsUp }: Listener) {
  const position = shallowRef<GpsPosition>()
  /** The app may not know the position. */
  const isForbidden = ref(false)
  /** There is a position, or no sense in waiting for one. */
  const isSettled = ref(false)
  const isTimeUp = ref(false)
  const isFromNetwork = ref(false)
  /** After a visit to the phone's settings. */
  const offersCheck = ref(false)

  let stopFollowing = () => {}

  function note(reading: Position): void {
    // Sources that know nothing write zeros.
    if (!reading.latitude || !reading.longitude) return
    isForbidden.value = false
    offersCheck.value = false
    isSettled.value = true
    const isFirst = !position.value
    position.value = asStored(reading)
    // Once a satellite has told the place, the network's word makes it no worse.
    isFromNetwork.value = (isFirst || isFromNetwork.value) && position.value.provider === 'network'
    // Whoever reads the clocking may like to know it, but it decides nothing any more.
    if (isTimeUp.value) return
    clearTimeout(timer)
    moved(position.value)
  }

  function follow(): void {
    stopFollowing()
    stopFollowing = followPosition({
      moved: note,
      failed() {
        isSettled.value = true
      },
    })
  }

  const timer = setTimeout(() => {
    isTimeUp.value = true
    isSettled.value = true
    timeIsUp()
  }, longestWait)

  if (isHidden) {
    isSettled.value = true
  } else {
    follow()
    isPositionForbidden().then(
      (answer) => {
        if (!answer || position.value) return
        isForbidden.value = true
        isSettled.value = true
      },
      () => console.log('The phone does not say whether the position may be known'),
    )
  }

  /** The position counts no more, as when a workplace has been picked by hand. */
  function stop(): void {
    clearTimeout(timer)
    stopFollowing()
    isSettled.value = true
  }

  return {
    position,
    isForbidden,
    isSettled,
    isTimeUp,
    isFromNetwork,
    offersCheck,
    stop,
    goToLocationSettings() {
      offersCheck.value = true
      openPositionSettings().catch(() => console.log('The settings could not be opened'))
    },
    reloadPermissions: follow,
  }
}
export type PositionReading = ReturnType<typeof PositionReading>
