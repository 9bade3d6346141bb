/**
 * In tests a scripted phone stands in for the plug-ins: whatever facility the page finds under
 * `quorvelinPhone` at its start replaces ours. A released build has no such door.
 */
declare global {
  var quorvelinPhone: Record<string, unknown> | undefined
}

export function scriptedOr<Facility>(name: string, facility: Facility): Facility {
  if (import.meta.env.MODE === 'production') return facility
  return (globalThis.quorvelinPhone?.[name] as Facility | undefined) ?? facility
}
