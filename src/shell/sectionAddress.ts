import { isAndroid } from '@/platform/device'
import type { Section } from './routeTable'

const urls: Record<Section, string> = {
  company: '/company',
  inbox: '/inbox',
  tasks: '/tasks',
  clocking: '/clocking',
  profile: '/profile',
}

const layoutAddress = () => (isAndroid() ? '/android' : '/tabs')

/** Where a section begins, in the layout of this phone. */
export const sectionAddress = (section: Section): string => layoutAddress() + urls[section]

/** An address inside either layout, as the layout of this phone has it. */
export function addressHere(address: string): string | undefined {
  const [, screen] = /^\/(?:tabs|android)(\/.*)$/.exec(address) ?? []
  return screen && layoutAddress() + screen
}

export const isSectionRoot = (path: string): boolean =>
  Object.keys(urls).some((section) => sectionAddress(section as Section) === path)
