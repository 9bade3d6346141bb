import { build } from '../src/quadrant/builder'
import type { QuadrantEmployee } from '../src/quadrant'
import { publicCalendars, sampleCompany, sampleEmployee } from './sampleCompany'

const FIRST_DAY = new Date(Date.UTC(2024, 0, 1))
const DAY = 86_400_000

function milliseconds(work: () => unknown, runs: number): number {
  const times = Array.from({ length: runs }, () => {
    const start = performance.now()
    work()
    return performance.now() - start
  })
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)]
}

/** The account of so many employees over so many days, beside the JSON round trip of what goes in. */
function measure(count: number, days: number, runs = 5) {
  const company = sampleCompany(count)
  const employees = Array.from({ length: count }, (_, i) => sampleEmployee(i, FIRST_DAY, days))
  const dates = { $gte: FIRST_DAY, $lte: new Date(FIRST_DAY.getTime() + (days - 1) * DAY) }
  const engine = milliseconds(() => build(employees, company, { dates }, publicCalendars), runs)
  const json = milliseconds(() => JSON.parse(JSON.stringify([employees, company, publicCalendars])), runs)
  return { count, days, engine, json }
}

const inMs = (value: number) => `${value.toFixed(0).padStart(7)} ms`

function printGrowth(rows: ReturnType<typeof measure>[]): void {
  for (const { count, days, engine } of rows) {
    const perDay = ((engine * 1000) / count / days).toFixed(1)
    console.log(
      `  ${String(count).padStart(5)} employees, ${String(days).padStart(3)} days ${inMs(engine)}, ${perDay} µs each day`,
    )
  }
}

function oneCareer(employee: QuadrantEmployee, from: Date): number {
  const dates = { $gte: from, $lte: new Date() }
  const company = sampleCompany(1)
  return milliseconds(() => build(employee, company, { dates }, publicCalendars), 15)
}

export default function quadrantBench(): void {
  measure(200, 31, 5) // warms the code up, as the first screens of a day do
  const month = measure(500, 31, 9)
  console.log('500 employees over a month, against the JSON round trip of the same input (at most 5 times)')
  console.log(
    `  engine ${inMs(month.engine)}, JSON ${inMs(month.json)}: ${(month.engine / month.json).toFixed(1)} times`,
  )

  console.log('growth with the employees, over a month')
  printGrowth([50, 500, 5000].map((count) => measure(count, 31, 3)))
  console.log('growth with the window, 50 employees')
  printGrowth([7, 31, 91, 366].map((days) => measure(50, days, 5)))

  const hired = new Date(Date.UTC(2015, 0, 1))
  const employee = sampleEmployee(0, hired, Math.round((Date.now() - hired.getTime()) / DAY), hired)
  const career = oneCareer(employee, hired)
  const sinceEver = oneCareer(employee, new Date(0))
  console.log('one employee from 1970 to today, against his years of employment (at most twice)')
  console.log(
    `  1970 ${inMs(sinceEver)}, employment ${inMs(career)}: ${(sinceEver / career).toFixed(1)} times`,
  )
}
