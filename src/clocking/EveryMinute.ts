import { onScopeDispose, readonly, ref } from 'vue'
import { eventBus } from '@/core/eventBus'
import { phoneEvents } from '@/platform/phoneEvents'

/** The time, told anew each minute while the clocking screen is open: what may be done depends on it. */
export function EveryMinute() {
  const now = ref(new Date())
  let timer: ReturnType<typeof setInterval> | undefined

  const stop = () => clearInterval(timer)
  function start() {
    stop()
    now.value = new Date()
    timer = setInterval(() => (now.value = new Date()), 60_000)
  }

  const offs = [
    // A sleeping phone has let no minute pass.
    phoneEvents.on('resume', () => (now.value = new Date())),
    eventBus.on('clockingTabHasLoaded', start),
    eventBus.on('clockingTabHasUnLoaded', stop),
    stop,
  ]
  onScopeDispose(() => offs.forEach((off) => off()))
  return readonly(now)
}
