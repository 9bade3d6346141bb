import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dropLoading, hideLoading, releaseBackdrop, showLoading } from './loadingOverlay'

let shown = 0
vi.mock('./loadingIndicator', () => ({
  showIndicator: async () => {
    shown++
    return { dismiss: async () => void shown-- }
  },
}))

const settled = () => vi.advanceTimersByTimeAsync(0)

beforeEach(() => void vi.useFakeTimers())
afterEach(async () => {
  dropLoading()
  await settled()
  vi.useRealTimers()
})

test('hiding at once also hides what was still being opened', async () => {
  showLoading()
  hideLoading()
  await settled()
  expect(shown).toBe(0)
})

test('the overlay stays until the last operation that holds it is done', async () => {
  showLoading()
  showLoading()
  hideLoading()
  await settled()
  expect(shown).toBe(1)
  releaseBackdrop()
  await settled()
  expect(shown).toBe(0)
})

test('releasing what was never held leaves nothing behind for the next one', async () => {
  showLoading(false)
  await settled()
  hideLoading()
  releaseBackdrop()
  showLoading()
  await settled()
  expect(shown).toBe(1)
  hideLoading()
  await settled()
  expect(shown).toBe(0)
})

test('it ends by itself, ten seconds after the last operation began', async () => {
  showLoading()
  await vi.advanceTimersByTimeAsync(9000)
  showLoading()
  await vi.advanceTimersByTimeAsync(9000)
  expect(shown).toBe(1)
  await vi.advanceTimersByTimeAsync(1000)
  expect(shown).toBe(0)
})
