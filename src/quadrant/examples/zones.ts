import { afterAll, beforeAll, describe } from 'vitest'

/** Runs the examples for people, with their phones, in zones that move their clocks on other days or never. */
export function in_every_zone(examples: () => void): void {
  const zones = ['Europe/Madrid', 'Atlantic/Canary', 'America/Bogota', 'Asia/Kolkata']
  const usual_zone = process.env.TZ
  describe.each(zones)('in %s', (zone) => {
    beforeAll(() => void (process.env.TZ = zone))
    afterAll(() => void (process.env.TZ = usual_zone))
    examples()
  })
}
