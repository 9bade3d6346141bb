import { http } from '@/core/http'
import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { LoadDataService } from '@/shell/session/LoadDataService'
import { listen } from '../backend/listen.ts'
import { samplePeople } from '../backend/sample/samplePeople.ts'
import { reportGoal } from './goal.ts'

const people = 5000
const allowedRatio = 2.5
const allowedFrame = 100

/** The web view's own things that the load touches. */
function pretendWebView(): void {
  const stored = new Map<string, string>()
  Object.assign(globalThis, {
    localStorage: {
      getItem: (key: string) => stored.get(key) ?? null,
      setItem: (key: string, value: string) => void stored.set(key, value),
      removeItem: (key: string) => void stored.delete(key),
    },
    document: { documentElement: { style: { setProperty() {} } }, baseURI: 'http://localhost/' },
  })
}

/** The replies that the backend gives to one session load, as texts. */
async function repliesOfOneLoad(email: string, password: string): Promise<Map<string, string>> {
  const backend = await listen({ people })
  const signedIn = await fetch(`${backend.address}/login`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email, password }),
  })
  const cookie = signedIn.headers.get('set-cookie')?.split(';')[0] ?? ''
  const user = (await signedIn.json()) as { _id: string; companies_id: string }
  persistentStorage.set('userEmail', email)
  persistentStorage.set('userID', user._id)
  persistentStorage.set('companyID', user.companies_id)

  const replies = new Map<string, string>()
  http.defaults.adapter = async (config) => {
    const address = config.url!.replace(/^.*\/api/, '/api')
    const reply = await fetch(`${backend.address}${http.getUri({ ...config, url: address })}`, {
      headers: { cookie },
    })
    const text = await reply.text()
    replies.set(address, text)
    return { data: text, status: reply.status, statusText: '', headers: {}, config }
  }
  await LoadDataService.load()
  await backend.stop()
  return replies
}

async function longestBlockDuring(work: () => Promise<void>): Promise<{ total: number; longest: number }> {
  let longest = 0
  let running = true
  let last = performance.now()
  const tick = () => {
    const now = performance.now()
    longest = Math.max(longest, now - last)
    last = now
    if (running) setImmediate(tick)
  }
  setImmediate(tick)
  const start = performance.now()
  await work()
  const total = performance.now() - start
  // The pictures are looked for once the session stands; that must not hold the screen either.
  await new Promise((resolve) => setTimeout(resolve, 1000))
  running = false
  tick()
  return { total, longest }
}

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]

export default async function measureSessionLoad(): Promise<void> {
  const report = console.log
  // The load's own lines would drown the figures, and writing them takes time.
  console.log = console.warn = () => {}
  pretendWebView()
  const { email, password } = samplePeople[0]
  const replies = await repliesOfOneLoad(email, password)

  const parses: number[] = []
  const loads: number[] = []
  const frames: number[] = []
  for (let run = 0; run < 7; run++) {
    const start = performance.now()
    const parsed = new Map([...replies].map(([address, text]) => [address, JSON.parse(text) as unknown]))
    parses.push(performance.now() - start)

    http.defaults.adapter = async (config) => ({
      data: parsed.get(config.url!.replace(/^.*\/api/, '/api')),
      status: 200,
      statusText: '',
      headers: {},
      config,
    })
    const load = await longestBlockDuring(() => LoadDataService.load())
    loads.push(load.total)
    frames.push(load.longest)
  }

  const ratio = median(loads) / median(parses)
  const size = [...replies.values()].reduce((sum, text) => sum + text.length, 0) / 1e6
  report(`${rootScope.people?.length} people, ${size.toFixed(1)} MB of replies`)
  report(`JSON.parse ${median(parses).toFixed(0)} ms, filling the session ${median(loads).toFixed(0)} ms`)
  reportGoal(report, 'filling, in parses', ratio, allowedRatio)
  reportGoal(report, 'longest frame, in ms', median(frames), allowedFrame)
}
