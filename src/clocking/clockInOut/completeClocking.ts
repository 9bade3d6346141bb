import { toRaw } from 'vue'
import { addManualDescCode, type ClockingRequest, type GpsPosition } from '../ClockingRequest'
import type { Direction } from './place'

interface Confirmation {
  direction: Direction
  /** When the clock button was pressed. */
  pressedAt: Date
  position: GpsPosition | undefined
  isForbidden: boolean
  mayRoam: boolean
}

/**
 * The clocking as it is sent; the one on the screen stays as it is until that has succeeded. One begins when the
 * button was pressed and ends when its end is confirmed.
 */
export function completeClocking(
  clocking: ClockingRequest,
  { direction, pressedAt, position, isForbidden, mayRoam }: Confirmation,
): ClockingRequest {
  const shown = toRaw(clocking)
  const sent: ClockingRequest = { ...shown, data: { ...shown.data } }
  if (shown.manual_desc_code) sent.manual_desc_code = [...shown.manual_desc_code]
  const { data } = sent
  if (direction === 'in') {
    data.clockingStartDate = data.startDate = pressedAt
    if (position) data.start_location = position
    else if (!mayRoam) sent.subtype = 'manual'
  } else {
    data.clockingStopDate = data.stopDate = new Date()
    if (position) data.stop_location = position
  }
  if (isForbidden) {
    addManualDescCode(sent, direction === 'in' ? 'NO_GPS_PERMISSION_START' : 'NO_GPS_PERMISSION_STOP')
  }
  return sent
}
