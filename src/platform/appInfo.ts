import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

export interface AppInfo {
  version: string
  build: string
}

/** Absent in a plain browser. */
export const appInfo = scriptedOr<(() => Promise<AppInfo>) | undefined>(
  'appInfo',
  Capacitor.isNativePlatform() ? () => App.getInfo() : undefined,
)
