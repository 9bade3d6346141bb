import axios, { type AxiosAdapter, type AxiosProgressEvent } from 'axios'
import { afterEach, expect, test, vi } from 'vitest'
import { componentHttp, http } from './http'

const { adapter } = axios.defaults
afterEach(() => {
  axios.defaults.adapter = adapter
  vi.useRealTimers()
})

test.each([
  ['get', http],
  ['put', componentHttp],
] as const)(
  'a call (%s) on a line that has gone dead ends, but not while its answer is coming in',
  async (method, client) => {
    vi.useFakeTimers()
    let more = () => {}
    const dead: AxiosAdapter = ({ onDownloadProgress }) => {
      more = () => onDownloadProgress?.({} as AxiosProgressEvent)
      return new Promise(() => {})
    }
    axios.defaults.adapter = dead
    const ended = vi.fn()
    client[method]('https://x.example/list').catch(ended)
    await vi.advanceTimersByTimeAsync(50_000)
    more()
    await vi.advanceTimersByTimeAsync(50_000)
    expect(ended).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(20_000)
    expect(ended).toHaveBeenCalled()
  },
)
