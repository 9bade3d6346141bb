import { expect, test } from 'vitest'
import { createHistory } from './history'
import type { Section } from './routeTable'

const root = (section: Section) => ({ address: `/${section}`, section, isRoot: true })
const detail = (section: Section, name: string) => ({ address: `/${name}`, section, isRoot: false })

test('with tabs each section has its own way back', () => {
  const history = createHistory({ perSection: true })
  history.enter(root('inbox'))
  history.enter(detail('inbox', 'absence'))
  history.enter(root('profile'))
  expect(history.wayBack().to).toBeUndefined()
  history.enter(history.last('inbox')!)
  expect(history.wayBack().to?.address).toBe('/inbox')
})

test('a screen opened from another section leads back there, and is gone once it was left so', () => {
  const history = createHistory({ perSection: true })
  history.enter(root('inbox'))
  history.enter(root('tasks'))
  history.enter(detail('tasks', 'task'))
  history.enter(detail('inbox', 'signature'))
  const { to, left } = history.wayBack()
  expect([to?.address, history.wayBack(2).to?.address]).toEqual(['/task', '/tasks'])

  history.enter(to!)
  expect(history.last('inbox')?.address).toBe('/signature')
  history.forget(left)
  expect(history.last('inbox')?.address).toBe('/inbox')
})

test('returning to a screen drops those behind it, which are told but for the one that was left', () => {
  const history = createHistory({ perSection: false })
  history.enter(root('tasks'))
  history.enter(detail('tasks', 'list'))
  history.enter(detail('tasks', 'process'))
  history.enter(detail('tasks', 'task'))
  expect(history.enter(detail('tasks', 'list')).map(({ address }) => address)).toEqual(['/process'])
  expect(history.wayBack().to?.address).toBe('/tasks')
  history.enter(root('company'))
  expect(history.wayBack().to).toBeUndefined()
})

test('after a new start no section remembers where the user was', () => {
  const history = createHistory({ perSection: true })
  history.enter(root('inbox'))
  history.enter(detail('inbox', 'absence'))
  history.enter(root('company'))
  history.startAnew()
  expect(history.last('inbox')).toBeUndefined()
  expect([history.current()?.address, history.last('company')?.address]).toEqual(['/company', '/company'])
})
