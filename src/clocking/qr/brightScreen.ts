import { display } from '@/platform/display'

const HANDED_BACK = -1

/** Makes the code readable for the kiosk's camera; the function that it returns puts everything back. */
export function brightScreen(): () => void {
  if (!display) return () => {}
  const { brightness, setBrightness, keepAwake } = display
  const failed = () => console.log('The brightness could not be changed')

  const before = brightness().catch(() => HANDED_BACK)
  const bright = before.then(() => setBrightness(1)).catch(failed)
  keepAwake(true).catch(failed)
  return () => {
    // Not before it has become bright, or it would stay so.
    void bright.then(async () => setBrightness(await before)).catch(failed)
    keepAwake(false).catch(failed)
  }
}
