// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useModal } from './useModal'

/**
 * The tests read the bar's `hidden` class to learn what the modal did to it.
 */
const bar = document.createElement('nav')
bar.className = 'tab-nav tabs'
document.body.append(bar)
const barIsHidden = () => bar.classList.contains('hidden')

// Fake timers must be in place before `createModal`, because `useModal` starts its opening timer
// as soon as it is called.
beforeEach(() => {
  vi.useFakeTimers()
  bar.classList.remove('hidden')
})
afterEach(() => vi.useRealTimers())

function createModal() {
  const told = vi.fn()
  const scope = effectScope()
  // `useModal` cleans up through `onScopeDispose`, so it runs inside a scope that a test can stop,
  // as if the host were removed.
  return { told, scope, ...scope.run(() => useModal(told))! }
}

test('slides in, covers the tab bar, and tells its host once it has slid out', () => {
  const { opened, close, closeModal, told } = createModal()
  // 299 ms and then 1 ms more meet both sides of the 300 ms slide.
  vi.advanceTimersByTime(299)
  expect([opened.value, barIsHidden()]).toEqual([false, false])
  vi.advanceTimersByTime(1)
  expect([opened.value, barIsHidden()]).toEqual([true, true])

  closeModal()
  // The second call must change nothing, or the host would be told twice.
  closeModal()
  expect([close.value, barIsHidden()]).toEqual([true, false])
  vi.advanceTimersByTime(299)
  expect(told).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(told.mock.calls).toEqual([['close-modal']])
})

test('over another modal the tab bar stays hidden', () => {
  const { closeModal, told } = createModal()
  vi.advanceTimersByTime(300)
  closeModal(true)
  vi.advanceTimersByTime(300)
  expect(told).toHaveBeenCalledOnce()
  expect(barIsHidden()).toBe(true)
})

test.each([
  ['closed while it still opens', 100, 'closeModal'],
  ['removed with its screen while it still opens', 100, 'stop'],
  ['removed with its screen without being closed', 300, 'stop'],
] as const)('%s, it leaves the tab bar in sight', (_, after, how) => {
  const { closeModal, scope } = createModal()
  vi.advanceTimersByTime(after)
  if (how === 'stop') scope.stop()
  else closeModal()
  // Long past the 300 ms, so an opening timer still running would have hidden the bar by now.
  vi.advanceTimersByTime(1000)
  expect(barIsHidden()).toBe(false)
})
