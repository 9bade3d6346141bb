import { isAndroid } from '@/platform/device'
import type { Section } from './routeTable'

const urls: Record<Section, string> = {
  company: '/company',
  inbox: '/inbox',
  tasks: '/tasks',
  clocking: '/clocking',
  profile: '/profile',
}

/** Where a section begins, in the layout of this phone. */
export const sectionAddress = (section: Section): string =>
  (isAndroid() ? '/android' : '/tabs') + urls[section]

export const isSectionRoot = (path: string): boolean =>
  Object.keys(urls).some((section) => sectionAddress(section as Section) === path)
