import { beforeEach, expect, test } from 'vitest'
import { appStore } from '@/core/appStore'
import type { Request } from '@/core/types'
import { commentMoment } from '../comments/commentMoment'
import { historySteps } from './historySteps'
import { newComment } from './newComment'

beforeEach(() => {
  appStore.actions.setEmail('ana@x')
  appStore.actions.setEmployee({})
  appStore.actions.setMasterTables({
    process_definitions: [{ name: 'absence', action_labels: [{ name: 'close', label: 'Aprobada' }] }],
  })
})

test('a comment of the newer views tells the time at which it was written', () => {
  const before = new Date()
  const comment = newComment('Hola ')
  expect(comment).toEqual({ message: 'Hola ', user: 'ana@x', date: expect.any(Date) })
  expect(commentMoment(comment).getTime() - before.getTime()).toBeLessThan(1000)
  // A classic one holds the instant itself.
  expect(commentMoment({ message: '', role: 'employee', date: before })).toEqual(before)
})

test('the history names each step once, the latest first', () => {
  const step = (minute: number, name?: string, by = 'marta@x') => ({
    ts: new Date(2026, 0, 7, 9, minute),
    by,
    action: name === undefined ? undefined : { name },
  })
  const request: Request = {
    type: 'absence',
    bpm_history: [step(0), step(1, 'close'), step(1, 'close'), step(2, 'internal'), step(3, 'close', '')],
  }
  expect(historySteps(request)).toEqual([
    { author: '', label: 'Aprobada', date: '07/01/2026 09:03:00' },
    { author: 'marta@x', label: 'Aprobada', date: '07/01/2026 09:01:00' },
  ])
  expect(historySteps({ ...request, type: 'benefit' })).toEqual([])
})
