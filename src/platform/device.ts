import { Capacitor } from '@capacitor/core'
import { Device } from '@capacitor/device'
import { scriptedOr } from './scriptedPhone'

export type PlatformName = 'android' | 'ios' | 'web'

export interface DeviceInfo {
  uuid: string
  /** The operating system's version, such as "13.4". */
  version: string
  isVirtual: boolean
  platform: PlatformName
  model?: string
  manufacturer?: string
}

export interface DeviceFacility {
  platform: PlatformName
  /** Fails in a plain browser, which is no phone. */
  info(): Promise<DeviceInfo>
  /** The language the phone is set to, such as "es-ES". */
  preferredLanguage(): Promise<string>
}

/** While developing, `?platform=android` in the address chooses the layout. */
function chosenPlatform(): PlatformName {
  if (import.meta.env.MODE !== 'production' && globalThis.location) {
    const chosen = new URLSearchParams(location.search).get('platform')
    if (chosen === 'android' || chosen === 'ios') return chosen
  }
  return Capacitor.getPlatform() as PlatformName
}

export const device = scriptedOr<DeviceFacility>('device', {
  platform: chosenPlatform(),
  async info() {
    if (!Capacitor.isNativePlatform()) throw new Error('Not running on a phone')
    const [{ identifier }, info] = await Promise.all([Device.getId(), Device.getInfo()])
    return {
      uuid: identifier,
      version: info.osVersion,
      isVirtual: info.isVirtual,
      platform: info.platform,
      model: info.model,
      manufacturer: info.manufacturer,
    }
  },
  async preferredLanguage() {
    return (await Device.getLanguageTag()).value
  },
})

export const isAndroid = () => device.platform === 'android'
export const isIOS = () => device.platform === 'ios'
