import type { Browser, Page } from 'playwright-core'
import { listen } from '../backend/listen.ts'
import { companyId } from '../backend/sample/ids.ts'
import { samplePassword } from '../backend/sample/samplePeople.ts'
import { reportGoal } from './goal.ts'
import { allowedFrame, workOf, openClockings, slowness } from './slowPhone.ts'

const manager = 'rosa.camino@miravalle.example'
const sizes = [250, 1000]
const runs = 5
/** Four times the people may take four times the work, and a little for the measurement itself. */
const allowedGrowth = (sizes[1] / sizes[0]) * 1.25

/** Taps on the team and waits until its week stands there. */
const openTeam = (page: Page) =>
  page.evaluate(async () => {
    document.querySelectorAll<HTMLElement>('ion-segment-button')[1].click()
    const isShown = () =>
      document.querySelector('ion-content .clocking-icon, .page:not([inert]) .total') &&
      [...document.querySelectorAll('.page:not([inert]) .total')].some(({ textContent }) =>
        /^[1-9]\d*$/.test(textContent),
      ) &&
      !document.querySelector('.strip ion-progress-bar')
    while (!isShown()) await new Promise((resolve) => setTimeout(resolve, 5))
  })

/** Has the company's hours counted by the backend, as some companies do. */
async function countHoursInBackend(address: string): Promise<void> {
  const signedIn = await fetch(`${address}/login`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email: manager, password: samplePassword }),
  })
  const headers = {
    'content-type': 'application/json',
    cookie: signedIn.headers.getSetCookie()[0].split(';')[0],
  }
  const id = companyId('miravalle')
  const company = `${address}/api/companies/${id}?companies_id=${id}`
  const record = (await (await fetch(company, { headers })).json()) as { parametrization: object }
  const parametrization = { ...record.parametrization, mobile_quadrant_backend: true }
  const body = JSON.stringify({ ...record, parametrization })
  const { ok } = await fetch(company, { method: 'PUT', headers, body })
  if (!ok) throw new Error('The company could not be changed')
}

async function goBackToOwn(page: Page): Promise<void> {
  await page.evaluate(() => document.querySelector<HTMLElement>('ion-segment-button')!.click())
  await page.waitForTimeout(2000)
}

async function measure(browser: Browser, address: string) {
  const page = await openClockings(browser, address, manager)
  await openTeam(page)
  const works: { total: number; longest: number }[] = []
  for (let run = 0; run < runs; run++) {
    await goBackToOwn(page)
    works.push(await workOf(page, () => openTeam(page)))
  }
  await page.context().close()
  return {
    work: Math.min(...works.map(({ total }) => total)),
    // Collecting the session's garbage now and then is no part of it.
    frame: works.map(({ longest }) => longest).sort((a, b) => a - b)[Math.floor(runs / 2)],
  }
}

/** The week of somebody who manages a whole company, from the phone's records and from the backend's account. */
export async function measureTeamWeek(browser: Browser, appFolder: string): Promise<void> {
  const backend = await listen({ appFolder })
  const works: number[] = []
  for (const people of sizes) {
    backend.control.growCompany(people, 21)
    const { work, frame } = await measure(browser, backend.address)
    works.push(work)
    console.log(
      `week of a team of ${people}: ${work.toFixed(0)} ms of work, on a processor slowed ${slowness} times`,
    )
    reportGoal(console.log, 'usual longest time without an answer meanwhile, in ms', frame, allowedFrame)
  }
  reportGoal(
    console.log,
    `work for ${sizes[1]} people, in those for ${sizes[0]}`,
    works[1] / works[0],
    allowedGrowth,
  )

  await countHoursInBackend(backend.address)
  const { work, frame } = await measure(browser, backend.address)
  console.log(
    `the same for ${sizes[1]} from the backend's account: ${work.toFixed(0)} ms of work beside the reading`,
  )
  reportGoal(console.log, 'usual longest time without an answer meanwhile, in ms', frame, allowedFrame)
  await backend.stop()
}
