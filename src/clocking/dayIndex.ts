/** A calendar day as the time accounts name it. */
export const dayKey = (date: Date): string =>
  `${date.getFullYear()}${String(date.getMonth() + 1).padStart(2, '0')}${String(date.getDate()).padStart(2, '0')}`

/** Sorted once into the days on which they begin, so that another week only has to look them up. */
export function byDay<Item>(items: readonly Item[], startOf: (item: Item) => Date): Map<string, Item[]> {
  const days = new Map<string, Item[]>()
  for (const item of items) {
    const key = dayKey(startOf(item))
    const day = days.get(key)
    if (day) day.push(item)
    else days.set(key, [item])
  }
  return days
}
