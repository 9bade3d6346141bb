// @vitest-environment happy-dom
import { beforeAll, expect, test, vi } from 'vitest'
import { useNavigator, type Navigator } from '@/core/navigation'
import { checkLinks } from './checkLinks'

const go = vi.fn<Navigator['go']>(async () => {})
const screenAt = (address: string) =>
  address.startsWith('/tabs/') ? { state: address, params: {} } : undefined

beforeAll(() => {
  useNavigator({ go, screenAt } as Partial<Navigator> as Navigator)
  checkLinks()
})

test.each([
  ['tel:+34911234567', 'followed'],
  ['javascript:alert(1)', 'ignored'],
  ['data:text/html,<b>', 'ignored'],
  ['https://elsewhere.example/page', 'opened over the app'],
  ['#/tabs/inbox', 'shown in the app'],
  ['#/signIn', 'ignored'],
  ['capacitor://localhost/_capacitor_file_/a.svg', 'ignored'],
])('a tap on %s is %s', async (href, outcome) => {
  go.mockClear()
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  document.body.innerHTML = `<a href="${href}"><b>text</b></a>`
  const click = new MouseEvent('click', { bubbles: true, cancelable: true, composed: true })
  document.querySelector('b')!.dispatchEvent(click)
  await new Promise((resolve) => setTimeout(resolve))
  const seen = [
    open.mock.calls.length > 0 && 'opened over the app',
    go.mock.calls.length > 0 && 'shown in the app',
    !click.defaultPrevented && 'followed',
  ]
  expect(seen.find(Boolean) || 'ignored').toBe(outcome)
  open.mockRestore()
})
