import {
  briefcase,
  briefcaseOutline,
  fileTray,
  fileTrayOutline,
  folder,
  folderOutline,
  person,
  personOutline,
  time,
  timeOutline,
} from 'ionicons/icons'
import { isClockingModuleEnabled } from '@/core/AccessHelpers'
import { rootScope } from '@/core/rootScope'
import { settings } from '@/core/settings'
import type { Section } from '../routeTable'

export function hiddenRequests(): boolean {
  const { hide_quorve_list, clocking_only } = rootScope.company?.parametrization ?? {}
  return Boolean(hide_quorve_list || clocking_only)
}

export const hiddenClocking = (): boolean => !isClockingModuleEnabled()

/** Only the company's own switch counts for tasks. */
export const hiddenTasks = (): boolean => !rootScope.company?.modules?.human_tasks

/**
 * A company that only clocks has nothing to show there, unless the user needs the section to change company.
 * `hide_company_tab`, in spite of its name, keeps the section.
 */
export function hiddenCompanyInfo(): boolean {
  const { company, whoAmI } = rootScope
  if (!company || settings.pinnedCompanySectionIds.includes(company._id) || company.hide_company_tab) {
    return false
  }
  return Boolean(company.parametrization?.clocking_only) && (whoAmI?.companiesAuthz?.length ?? 0) <= 1
}

export interface SectionEntry {
  section: Section
  title: string
  icon: string
  selectedIcon: string
  isHidden(): boolean
  badge(): number
}

const none = () => 0

export const sections: Record<Section, SectionEntry> = {
  company: {
    section: 'company',
    title: 'menu.my-company',
    icon: briefcaseOutline,
    selectedIcon: briefcase,
    isHidden: hiddenCompanyInfo,
    badge: () => rootScope.companyDocsBadge ?? 0,
  },
  inbox: {
    section: 'inbox',
    title: 'menu.requests',
    icon: fileTrayOutline,
    selectedIcon: fileTray,
    isHidden: hiddenRequests,
    badge: none,
  },
  tasks: {
    section: 'tasks',
    title: 'menu.tasks',
    icon: folderOutline,
    selectedIcon: folder,
    isHidden: hiddenTasks,
    badge: none,
  },
  clocking: {
    section: 'clocking',
    title: 'menu.clockings',
    icon: timeOutline,
    selectedIcon: time,
    isHidden: hiddenClocking,
    badge: none,
  },
  profile: {
    section: 'profile',
    title: 'menu.my-profile',
    icon: personOutline,
    selectedIcon: person,
    isHidden: () => false,
    badge: () => (rootScope.personalDocsBadge ?? 0) + (rootScope.payrollDocsBadge ?? 0),
  },
}

const inOrder = (names: Section[]) => names.map((name) => sections[name])

export const tabOrder = inOrder(['company', 'inbox', 'tasks', 'clocking', 'profile'])
export const menuOrder = inOrder(['inbox', 'clocking', 'tasks', 'company', 'profile'])
