import { expect, test } from 'vitest'
import type { Employee } from '@/core/types'
import { isCovered, shownHolders, withHolder } from './holders'

const deleted = { _id: 'h1', deleteDate: new Date() }
const leo = { _id: 'h2', firstName: 'Leo' }
const other = { _id: 'h3' }

test('only what was edited in a relative is written, by his id, and whoever is there twice ends up there once', () => {
  expect(withHolder(undefined, { from: leo, to: leo })).toEqual([leo])
  const elsewhere = { ...leo, lastName: 'Gil' }
  const edits = { from: leo, to: { ...leo, firstName: 'León' } }
  const grown = { ...elsewhere, firstName: 'León' }
  expect(withHolder([deleted, elsewhere, elsewhere, other], edits)).toEqual([deleted, grown, other])
  expect(shownHolders([deleted, leo, leo, other, { ...other, deleteDate: new Date() }])).toEqual([leo, other])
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
