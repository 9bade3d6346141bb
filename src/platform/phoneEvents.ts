import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'

export interface PhoneEvents {
  /** The app has come back to the foreground. */
  resume: undefined
  online: undefined
  offline: undefined
}

type Name = keyof PhoneEvents

const target = new EventTarget()

/** What happens to the phone around the app. Others may send "resume" too, to have everything look again. */
export const phoneEvents = {
  on(name: Name, listener: () => void): () => void {
    target.addEventListener(name, listener)
    return () => target.removeEventListener(name, listener)
  },
  emit(name: Name): void {
    target.dispatchEvent(new Event(name))
  },
}

if (Capacitor.isNativePlatform()) {
  void App.addListener('resume', () => phoneEvents.emit('resume'))
} else if (globalThis.document) {
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') phoneEvents.emit('resume')
  })
}
if (globalThis.window) {
  window.addEventListener('online', () => phoneEvents.emit('online'))
  window.addEventListener('offline', () => phoneEvents.emit('offline'))
}
