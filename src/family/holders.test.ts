import { expect, test } from 'vitest'
import type { Employee } from '@/core/types'
import { isCovered, shownHolders, withHolder } from './holders'

const deleted = { _id: 'h1', deleteDate: new Date() }
const leo = { _id: 'h2', firstName: 'Leo' }

test('a relative joins the list or takes his own place in it', () => {
  expect(withHolder(undefined, leo)).toEqual([leo])
  const grown = { ...leo, firstName: 'León' }
  expect(withHolder([deleted, leo], grown)).toEqual([deleted, grown])
  expect(shownHolders([deleted, leo])).toEqual([leo])
})

test('only flexible pay that names a relative covers him', () => {
  const incidences = [
    { type: 'flex_payment' },
    { type: 'flex_payment', holders: [{ _id: 'h2' }] },
    { type: 'bonus', holders: [{ _id: 'h1' }] },
  ]
  const employee = { _id: 'e1', incidences } as Employee
  expect(['h1', 'h2'].map((id) => isCovered(employee, id))).toEqual([false, true])
  expect(isCovered({ _id: 'e1' }, 'h1')).toBe(false)
})
