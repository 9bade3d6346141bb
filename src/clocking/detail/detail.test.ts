import { expect, test } from 'vitest'
import type { ClockingPhoto, ClockingRequest } from '../ClockingRequest'
import { detailAccess } from './detailAccess'
import { findClockingPicture } from './findClockingPicture'

const at = (hour: number, minute = 0) => new Date(2024, 2, 4, hour, minute)
const clocking = (more: Partial<ClockingRequest> = {}): ClockingRequest => ({
  type: 'clocking',
  status: 'pending',
  subtype: 'manual',
  data: { startDate: at(9), stopDate: at(17) },
  ...more,
})

const owner = { isMine: true, isLocked: false, canStore: true }
const leader = { ...owner, isMine: false }
const may = (request: ClockingRequest, viewer: typeof owner) => {
  const { locked, needsReopening, canCancel, canDecide } = detailAccess(request, viewer)
  return [
    needsReopening && 'reopen',
    canCancel && 'cancel',
    canDecide && 'decide',
    !locked.start && 'start',
    !locked.stop && 'stop',
    !locked.notes && 'notes',
  ]
    .filter(Boolean)
    .join(' ')
}

test.each([
  ['his own, pending', clocking(), owner, 'cancel start stop notes'],
  ['his own, clocked live', clocking({ subtype: 'auto' }), owner, 'reopen cancel stop'],
  ['his own, approved', clocking({ status: 'done' }), owner, 'reopen'],
  ['his own, too old', clocking(), { ...owner, isLocked: true }, 'notes'],
  ['somebody else’s, pending', clocking(), leader, 'decide notes'],
  ['somebody else’s, too old', clocking(), { ...leader, isLocked: true }, 'decide notes'],
  ['somebody else’s, open', clocking({ data: { startDate: at(9) } }), leader, 'notes'],
  ['his own, on a screen that stores nothing', clocking(), { ...owner, canStore: false }, ''],
])('%s', (_name, request, viewer, expected) => {
  expect(may(request, viewer)).toBe(expected)
})

const photo = (name: string, create_date?: Date, offset?: number): ClockingPhoto => ({
  type: 'clocking_photo',
  name,
  hmac: name,
  create_date,
  offset,
})

test.each([
  ['two go by their order', [photo('a', at(17)), photo('b', at(9))], {}, ['a', 'b']],
  ['three cannot be told apart', [photo('a'), photo('b'), photo('c')], {}, []],
  ['one goes to the nearer end', [photo('a', at(16))], {}, [undefined, 'a']],
  ['in the middle it belongs to neither', [photo('a', at(13))], {}, []],
  ['the kiosk’s own clock counts', [photo('a', at(12, 30), -1)], {}, [undefined, 'a']],
  ['the kiosk may say which end it was', [photo('a', at(16))], { startKiosk: true }, ['a']],
  ['without an end only that can tell', [photo('a', at(9))], { stopDate: undefined }, []],
])('of the photos, %s', (_name, documents, data, [start, stop]) => {
  const request = clocking({ data: { ...clocking().data, ...data } })
  expect(findClockingPicture('start', request, documents)?.name).toBe(start)
  expect(findClockingPicture('stop', request, documents)?.name).toBe(stop)
})
