import { expect, test } from 'vitest'
import { findBy } from './lookup'

test('a record is found by what it holds now, also after a change in the middle of its list', () => {
  const list = ['a', 'b', 'c', 'd'].map((_id) => ({ _id }))
  expect(findBy(list, '_id', 'b')).toBe(list[1])
  list.splice(1, 2, { _id: 'c' }, { _id: 'new' })
  expect(findBy(list, '_id', 'b')).toBeUndefined()
  expect(findBy(list, '_id', 'c')).toBe(list[1])
  expect(findBy(list, '_id', 'new')).toBe(list[2])
})
