import type { QuadrantResult } from './types'

export type ComparisonMode = 'by_ref' | 'json'

interface CacheEntry<Value> {
  date: number
  args: unknown[]
  value: Value
}

const DEFAULT_LIFE = 300_000
/** Employees, companies and calendars are the caller's own objects; the filter is written anew for each call. */
const DEFAULT_MODES: ComparisonMode[] = ['by_ref', 'by_ref', 'json', 'by_ref']

/** Remembers results by the arguments they were computed from, for some minutes. */
export class QuadrantCache<Value = QuadrantResult> {
  private entries: CacheEntry<Value>[] = []

  constructor(
    private readonly life = DEFAULT_LIFE,
    private readonly modes = DEFAULT_MODES,
  ) {}

  get(args: readonly unknown[]): Value | undefined {
    this.purge()
    const wanted = this.comparable(args)
    const hit = this.entries.find(
      (entry) =>
        entry.args.length === wanted.length && entry.args.every((arg, i) => Object.is(arg, wanted[i])),
    )
    return hit?.value
  }

  set(args: readonly unknown[], value: Value): void {
    this.purge()
    const timer: unknown = setTimeout(() => this.purge(), this.life + 1)
    // In Node a waiting timer would keep a finished program alive.
    if (timer && typeof timer === 'object' && 'unref' in timer) (timer as NodeJS.Timeout).unref()
    this.entries.push({ date: Date.now(), args: this.comparable(args), value })
  }

  purge(): void {
    const now = Date.now()
    this.entries = this.entries.filter((entry) => {
      const isAlive = now - entry.date < this.life
      if (!isAlive) console.log('Removing item from quadrant cache')
      return isAlive
    })
  }

  private comparable(args: readonly unknown[]): unknown[] {
    return args.map((arg, position) => (this.modes[position] === 'by_ref' ? arg : JSON.stringify(arg)))
  }
}
