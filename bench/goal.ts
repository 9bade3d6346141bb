/** Prints a figure beside the most that it may be; the run fails when it is more. */
export function reportGoal(
  report: (line: string) => void,
  what: string,
  figure: number,
  atMost: number,
): void {
  const isMet = figure <= atMost
  const shown = (value: number) => value.toFixed(value < 10 ? 1 : 0)
  report(`  ${isMet ? '✓' : '✗ MISSED:'} ${what}: ${shown(figure)} (goal: at most ${shown(atMost)})`)
  if (!isMet) process.exitCode = 1
}
