/** Whole hours and minutes, "25h 0m"; what is left of a minute does not count. */
export function secondsToHms(seconds: number): string {
  const minutes = Math.floor(Math.max(seconds || 0, 0) / 60)
  return `${Math.floor(minutes / 60)}h ${minutes % 60}m`
}
