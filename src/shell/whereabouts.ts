/**
 * How far the user has come: "outside" at the start, at sign-in and before the biometric check, "loading" once he has
 * been let in, "inside" on the screens of his session.
 */
type Place = 'outside' | 'loading' | 'inside'

let place: Place = 'outside'
const waiting: { place: Place; resolve: () => void }[] = []

export const isAt = (asked: Place): boolean => place === asked

/** The router tells at every change of screen. */
export function arriveAt(reached: Place): void {
  place = reached
  const arrived = waiting.filter((one) => one.place === reached)
  for (const one of arrived) {
    waiting.splice(waiting.indexOf(one), 1)
    one.resolve()
  }
}

export const nextArrival = (asked: Place): Promise<void> =>
  new Promise((resolve) => waiting.push({ place: asked, resolve }))
