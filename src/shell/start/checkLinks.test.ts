// @vitest-environment happy-dom
import { beforeAll, expect, test, vi } from 'vitest'
import { checkLinks } from './checkLinks'

beforeAll(checkLinks)

test.each([
  ['tel:+34911234567', 'followed'],
  ['javascript:alert(1)', 'ignored'],
  ['data:text/html,<b>', 'ignored'],
  ['https://elsewhere.example/page', 'opened over the app'],
  ['#/tabs/inbox', 'followed'],
  ['capacitor://localhost/_capacitor_file_/a.svg', 'ignored'],
])('a tap on %s is %s', (href, outcome) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  document.body.innerHTML = `<a href="${href}"><b>text</b></a>`
  const click = new MouseEvent('click', { bubbles: true, cancelable: true, composed: true })
  document.querySelector('b')!.dispatchEvent(click)
  const isOpened = open.mock.calls.length > 0
  const seen = isOpened ? 'opened over the app' : click.defaultPrevented ? 'ignored' : 'followed'
  expect(seen).toBe(outcome)
  open.mockRestore()
})
