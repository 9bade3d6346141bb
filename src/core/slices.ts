/** Well under the time in which a user notices that a tap is not answered. */
const longestSlice = 40

/** Lets the screen answer before the work goes on. */
export const nextTurn = () => new Promise<void>((resolve) => setTimeout(resolve))

/** Does the work for every item, letting the screen breathe in between when there are thousands. */
export async function inSlices<Item>(items: readonly Item[], work: (item: Item) => void): Promise<void> {
  let start = performance.now()
  for (const [index, item] of items.entries()) {
    work(item)
    if (index % 8 === 7 && performance.now() - start > longestSlice) {
      await nextTurn()
      start = performance.now()
    }
  }
}
