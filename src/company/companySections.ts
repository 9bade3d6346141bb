import type { Company } from '@/core/types'
import { isGroupHidden } from '@/documents/documentGroups'

export interface CompanySection {
  /** The key of its text. */
  label: string
  /** The address of its picture. */
  picture: string
  screen: string
}

type Switches = Pick<Company, '_id' | 'parametrization'>

/** What the company shares with its people, in the order of the list. */
export function companySections(company: Partial<Switches> | undefined): CompanySection[] {
  const { clocking_only, people_tab_hidden, hide_shared_calendar } = company?.parametrization ?? {}
  const sections = [
    {
      isShown: !isGroupHidden('company', company),
      label: 'company-sections.company-documents',
      picture: 'img/list-item-icons/briefcase_icon.svg',
      screen: 'documents',
    },
    {
      isShown: !people_tab_hidden,
      label: 'company-sections.co-workers',
      picture: 'img/list-item-icons/address_book_icon.svg',
      screen: 'people',
    },
    {
      isShown: !(clocking_only || hide_shared_calendar),
      label: 'company-sections.calendar',
      picture: 'img/list-item-icons/calendar_icon.svg',
      screen: 'calendar',
    },
  ]
  return sections.filter(({ isShown }) => isShown)
}

/** Whether the company shares nothing at all; one that only clocks is another matter. */
export function noSections(company: Partial<Switches> | undefined): boolean {
  const { hide_company_docs, hide_shared_calendar, people_tab_hidden } = company?.parametrization ?? {}
  return Boolean(hide_company_docs && hide_shared_calendar && people_tab_hidden)
}
