import { build } from '../src/quadrant/builder'
import type { QuadrantEmployee } from '../src/quadrant'
import { reportGoal } from './goal.ts'
import { publicCalendars, sampleCompany, sampleEmployee } from './sampleCompany'

const DAY = 86_400_000
const FIRST_DAY = new Date(Date.UTC(2024, 0, 1))

/** The fastest of several runs of each task, by turns: what else the machine does then spoils none of them. */
function fastest(runs: number, ...tasks: (() => unknown)[]): number[] {
  const best = tasks.map(() => Infinity)
  for (let run = 0; run < runs; run++) {
    tasks.forEach((task, i) => {
      const start = performance.now()
      task()
      best[i] = Math.min(best[i], performance.now() - start)
    })
  }
  return best
}

/** The account of so many employees over so many days, beside the JSON round trip of what goes in. */
function measure(count: number, days: number, runs: number) {
  const company = sampleCompany(count)
  const employees = Array.from({ length: count }, (_, i) => sampleEmployee(i, FIRST_DAY, days))
  const dates = { $gte: FIRST_DAY, $lte: new Date(FIRST_DAY.getTime() + (days - 1) * DAY) }
  const [engine, json] = fastest(
    runs,
    () => build(employees, company, { dates }, publicCalendars),
    () => JSON.parse(JSON.stringify([employees, company, publicCalendars])),
  )
  return { count, days, engine, json }
}

const inMs = (value: number) => `${value.toFixed(0).padStart(6)} ms`
const times = (a: number, b: number) => `${(a / b).toFixed(1)} times`

function printGrowth(rows: ReturnType<typeof measure>[]): void {
  for (const { count, days, engine, json } of rows) {
    const size = `${String(count).padStart(5)} employees, ${String(days).padStart(3)} days`
    const each = `${((engine * 1000) / count / days).toFixed(0).padStart(3)} µs for each day`
    console.log(`  ${size} ${inMs(engine)}, ${each}, ${times(engine, json)} JSON`)
  }
}

/** An employee of many years: his whole career, and a window that begins long before it. */
function measureCareer() {
  const hired = new Date(Date.UTC(2015, 0, 1))
  const days = Math.round((Date.now() - hired.getTime()) / DAY)
  const employee: QuadrantEmployee = sampleEmployee(0, hired, days, hired)
  const company = sampleCompany(1)
  const since = (first: Date) => () =>
    build(employee, company, { dates: { $gte: first, $lte: new Date() } }, publicCalendars)
  return fastest(15, since(hired), since(new Date(0)))
}

export default function quadrantBench(): void {
  // The phone's zone in most companies.
  process.env.TZ = 'Europe/Madrid'

  const month = measure(500, 31, 25)
  console.log('growth with the employees, over a month')
  const growth = [measure(50, 31, 15), month, measure(5000, 31, 3)]
  printGrowth(growth)
  reportGoal(console.log, '500 employees, in JSON round trips of the input', month.engine / month.json, 5)
  const [few, , many] = growth.map(({ engine, count }) => engine / count)
  // Garbage collection alone takes more of so large an account, and a phone counts one team.
  reportGoal(console.log, 'each day of 5000 employees, in days of 50', many / few, 1.5)
  console.log('growth with the window, 50 employees')
  printGrowth([7, 31, 91, 366].map((days) => measure(50, days, 10)))

  const [career, everSince] = measureCareer()
  console.log(`one employee from 1970 to today ${inMs(everSince)}, over his employment ${inMs(career)}`)
  reportGoal(console.log, 'from 1970, in employments', everSince / career, 2)
}
