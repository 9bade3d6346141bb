import type { Section } from './routeTable'

/** A screen that has been entered. */
export interface Visit {
  address: string
  /** Nothing for the screens before and between sessions. */
  section?: Section
  /** No way leads back from here: a section begins, or a flow has ended. */
  isRoot: boolean
  /** The screen of another section from which this one was opened. */
  opener?: Visit
}

/**
 * How the user came to where he is. With tabs each section has a trail of its own, to which he returns with the
 * tab; the side menu has one trail for all. The browser's history knows neither.
 */
export function createHistory({ perSection }: { perSection: boolean }) {
  const trails = new Map<string, Visit[]>()
  const nameOf = (section?: Section) => (perSection && section) || ''
  const trailOf = (section?: Section) => trails.get(nameOf(section)) ?? []
  let current: Visit | undefined

  /** The screen so many steps back, nothing where the trail begins, and those that are left on the way. */
  function wayBack(steps = 1): { to?: Visit; left: Visit[] } {
    const left: Visit[] = []
    let visit = current
    for (let step = 0; step < steps && visit && !visit.isRoot; step++) {
      left.push(visit)
      const trail = trailOf(visit.section)
      visit = visit.opener ?? trail[trail.indexOf(visit) - 1]
    }
    return { to: visit === current ? undefined : visit, left }
  }

  return {
    wayBack,
    current: () => current,

    /**
     * A screen that is already on the trail is returned to, a root begins the trail anew. Answers which screens,
     * apart from the one that was left, have thereby dropped out.
     */
    enter(visit: Visit): Visit[] {
      const trail = trailOf(visit.section)
      const known = visit.isRoot ? -1 : trail.findIndex(({ address }) => address === visit.address)
      const kept = visit.isRoot ? [] : known < 0 ? trail : trail.slice(0, known)
      const comesFromElsewhere = current && nameOf(current.section) !== nameOf(visit.section)
      const entered = trail[known] ?? (comesFromElsewhere ? { ...visit, opener: current } : visit)

      const dropped = trail.filter(
        (old) => old !== current && !kept.includes(old) && old.address !== visit.address,
      )
      if (!visit.section) trails.clear()
      trails.set(nameOf(visit.section), [...kept, entered])
      current = entered
      return dropped
    },

    /** What was left by its way back is gone: its section does not open with it again. */
    forget(left: readonly Visit[]): void {
      for (const [name, trail] of trails) {
        trails.set(
          name,
          trail.filter((visit) => visit === current || !left.includes(visit)),
        )
      }
    },

    /** From the current screen on nothing leads back, and the other sections begin anew. */
    startAnew(): void {
      trails.clear()
      if (!current) return
      current = { ...current, opener: undefined }
      trails.set(nameOf(current.section), [current])
    },

    isOnTrail: (address: string): boolean =>
      trailOf(current?.section).some((visit) => visit.address === address),

    /** Where the user left a section. */
    last: (section: Section): Visit | undefined => trailOf(section).at(-1),
  }
}

export type History = ReturnType<typeof createHistory>
