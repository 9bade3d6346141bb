/*
 * Checks that shifts and stored days come out right in whichever time zone the client names, and
 * that people get the calendar links due to them. One backend with a fixed clock serves all tests
 * and is not reset, so what one zone files is not cleared away for the next. `signIn` returns
 * headers that each test passes on itself; no session is shared.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { QuadrantResult } from '../../src/quadrant/types.ts'
import { listen, type ListeningBackend } from '../listen.ts'
import { employeeId } from '../sample/ids.ts'
import { samplePassword } from '../sample/samplePeople.ts'

let backend: ListeningBackend
beforeAll(async () => {
  // Clocks in Madrid change on the last day of this week.
  backend = await listen({ now: () => new Date('2026-03-25T11:00:00Z') })
})
afterAll(() => backend.stop())

/**
 * Fails at once when the reply sets no cookie, so a refused sign-in does not surface later as a
 * strange answer.
 */
async function signIn(email: string) {
  const headers = { 'content-type': 'application/json' }
  const body = JSON.stringify({ email, password: samplePassword })
  const reply = await fetch(`${backend.address}/login`, { method: 'POST', headers, body })
  return { ...headers, cookie: reply.headers.getSetCookie()[0].split(';')[0] }
}

const ivan = 'ivan.duarte@miravalle-logistica.example'

// Each row has the zone, the shift's clock time there on 23 March, then its UTC times before and
// after the change. 14:00 in Madrid is 13:00 UTC in winter and 12:00 in summer; Bogotá shows 13:00
// UTC as 08:00.
test.each([
  // The afternoon's shift begins at 14:00 in Madrid.
  ['Europe/Madrid', '14:00', '13:00', '12:00'],
  ['America/Bogota', '08:00', '13:00', '12:00'],
  ['Asia/Kolkata', '18:30', '13:00', '12:00'],
])(
  'in %s a week of shifts has its days by the clock and its hours as moments',
  async (zone, clock, ...utc) => {
    const headers = await signIn(ivan)
    const shiftOn = async (day: string) => {
      const body = JSON.stringify({
        transform_mode: 'app_my_schedule',
        dates: { $gte: `${day}T00:00:00Z`, $lte: `${day}T23:59:59Z` },
        people: { _force_filter: true, [employeeId('logistica', ivan)]: false },
      })
      const reply = await fetch(`${backend.address}/api/quadrant?timezone=${zone}`, {
        method: 'POST',
        headers,
        body,
      })
      const { workers } = (await reply.json()) as QuadrantResult
      return workers[0].days[day.replaceAll('-', '')].schedules[0]
    }
    // Before the change of the clocks, and three weeks later, when the turn comes round again.
    const [before, after] = [await shiftOn('2026-03-23'), await shiftOn('2026-04-13')]
    expect(String(before.day?.start).slice(11, 16)).toBe(clock)
    expect([before, after].map(({ start }) => String(start).slice(11, 16))).toEqual(utc)
  },
)

test.each(['Europe/Madrid', 'America/Bogota', 'Asia/Kolkata'])(
  'days that a newer form has stored are the same ones in %s',
  async (zone) => {
    const headers = await signIn(ivan)
    const employees_id = employeeId('logistica', ivan)
    const post = async (address: string, body: object) => {
      const reply = await fetch(`${backend.address}/api/${address}`, {
        method: 'POST',
        headers,
        body: JSON.stringify(body),
      })
      return (await reply.json()) as unknown
    }
    // Midnight in Greenwich is still 19:00 on 11 May in Bogotá: converting these days to the zone
    // would move them back by one.
    const days = { startDate: '2026-05-12T00:00:00.000Z', endDate: '2026-05-14T00:00:00.000Z' }
    await post('requests?action=save', { type: 'remoting', employees_id, remotingType: 'days', data: days })

    const { ref_map } = (await post(`quadrant?timezone=${zone}`, {
      transform_mode: 'calendar_events',
      dates: { $gte: '2026-05-01T00:00:00Z', $lte: '2026-05-31T23:59:59Z' },
    })) as QuadrantResult
    // The same days are filed in each zone's run, so more than one event may match; the first is
    // enough.
    const [event] = Object.values(ref_map!.events).filter(
      (one) => one.employees_id === employees_id && one.request_type === 'remoting',
    )
    expect([event.start, event.end].map((date) => String(date).slice(0, 10))).toEqual([
      '2026-05-12',
      '2026-05-14',
    ])
  },
)

test('whoever leads teams can subscribe to their calendars, too', async () => {
  const linksOf = async (email: string) => {
    const reply = await fetch(`${backend.address}/api/calendars`, { headers: await signIn(email) })
    return (await reply.json()) as { url: string }[]
  }
  expect(await linksOf('ana.ruiz@miravalle.example')).toHaveLength(1)
  const links = await linksOf('luis.ortega@miravalle.example')
  // His own calendar and that of one team; the `Set` would shrink if both had the same link.
  expect(new Set(links.map(({ url }) => url)).size).toBe(2)
})
