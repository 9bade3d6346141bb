import { expect, test } from 'vitest'
import { periodTitle, rangeOf, step } from './periods'

test.each([
  ['year', [2024, 11, 30], 1, [2025, 0, 1], [2025, 11, 31], '2025'],
  ['year', [2024, 1, 29], -1, [2023, 0, 1], [2023, 11, 31], '2023'],
  // A Sunday belongs to the week that began the Monday before, also where the language begins weeks on Sunday.
  ['week', [2025, 0, 12], -1, [2024, 11, 30], [2025, 0, 5], '30 Dec - 5 Jan'],
  // The night of the change to summer time is an hour shorter.
  ['week', [2024, 2, 24], 1, [2024, 2, 25], [2024, 2, 31], '25 Mar - 31 Mar'],
] as const)('%s of %j, moved by %i', (mode, [year, month, day], by, [y1, m1, d1], [y2, m2, d2], title) => {
  const date = step(mode, new Date(year, month, day, 15, 30), by)
  expect(rangeOf(mode, date)).toEqual({
    start: new Date(y1, m1, d1),
    end: new Date(y2, m2, d2, 23, 59, 59, 999),
  })
  expect(periodTitle(mode, date)).toBe(title)
})
