const formatters = new Map<string, Intl.DateTimeFormat>()

function formatterOf(zone: string): Intl.DateTimeFormat {
  let formatter = formatters.get(zone)
  if (!formatter) {
    formatter = new Intl.DateTimeFormat('en-US', {
      timeZone: zone,
      hourCycle: 'h23',
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      second: 'numeric',
    })
    formatters.set(zone, formatter)
  }
  return formatter
}

/** Hours that the zone's clocks are ahead of UTC at that instant. */
export function zoneOffsetInHours(date: Date, zone: string): number {
  const fields = Object.fromEntries(
    formatterOf(zone)
      .formatToParts(date)
      .map(({ type, value }) => [type, Number(value)]),
  )
  const wallClock = Date.UTC(
    fields.year,
    fields.month - 1,
    fields.day,
    fields.hour,
    fields.minute,
    fields.second,
  )
  return Math.round((wallClock - date.getTime()) / 60_000) / 60
}

/** The device's zone as the backend wants to hear it; nothing when it cannot be told. */
export const guessedTimeZone = (): string | undefined =>
  Intl.DateTimeFormat().resolvedOptions().timeZone || undefined

/** Hours to add to local time to reach UTC: a phone in Madrid gives -1 in winter. */
export const deviceOffsetInHours = (): number => new Date().getTimezoneOffset() / 60 || 0
