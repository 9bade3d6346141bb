import { effectScope } from 'vue'
import { expect, test } from 'vitest'
import type { RequestComment } from '@/core/types'
import { useCommentField, withComment } from './commentField'

test.each([
  ['Vale', ''],
  ['Vale, y gracias', ', y gracias'],
  ['V', 'V'],
  ['', ''],
])('while a comment is stored, "%s" is typed: "%s" is left to send', async (typed, left) => {
  let arrive = () => {}
  const add = () => new Promise<void>((resolve) => (arrive = resolve))
  const field = effectScope().run(() =>
    useCommentField({ holderId: 'r2', write: (message) => ({ message, date: new Date() }), add }),
  )!
  field.text.value = 'Vale'
  const sent = field.send('Vale')
  field.text.value = typed
  arrive()
  await sent
  expect(field.text.value).toBe(left)
})

test('a comment of which only the answer got lost stands once in the conversation', async () => {
  let stored: RequestComment[] = []
  let time = 0
  let isLost = true
  const field = effectScope().run(() =>
    useCommentField({
      holderId: 'r1',
      write: (message) => ({ message, user: 'ana@x', date: new Date(++time) }),
      add(comment) {
        // As the backend sends them back.
        stored = structuredClone(withComment(stored, comment))
        return !isLost
      },
    }),
  )!

  field.text.value = 'Vale'
  await field.send('Vale')
  expect([field.text.value, stored.length]).toEqual(['Vale', 1])
  isLost = false
  await field.send('Vale')
  expect([field.text.value, stored.length]).toEqual(['', 1])

  // The same words again are another comment.
  await field.send('Vale')
  expect(stored).toHaveLength(2)
})

test('what was written is there again when the conversation opens the next time, until it is sent', async () => {
  const openField = () => {
    const scope = effectScope()
    const write = (message: string) => ({ message, date: new Date() })
    return { scope, ...scope.run(() => useCommentField({ holderId: 'r3', write, add: () => true }))! }
  }
  const first = openField()
  first.text.value = 'Vale'
  first.scope.stop()
  const second = openField()
  expect(second.text.value).toBe('Vale')
  await second.send('Vale')
  second.scope.stop()
  expect(openField().text.value).toBe('')
})
