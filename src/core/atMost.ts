/**
 * What comes of the work, or nothing once that takes too long: on a line that hangs, an answer may come in minutes or
 * never. The work goes on.
 */
export const atMost = <Result>(work: Promise<Result>, milliseconds = 10_000): Promise<Result | undefined> =>
  Promise.race([
    work,
    new Promise<undefined>((resolve) => setTimeout(() => resolve(undefined), milliseconds)),
  ])
