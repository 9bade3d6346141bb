import { chevronForward } from 'ionicons/icons'
import { rootScope } from '@/core/rootScope'
import { customPersonalMatterLabel, getCustomPersonalMatterText } from '@/l10n/companyWording'
import { i18n, t } from '@/l10n/translator'
import { isAndroid } from '@/platform/device'
import type { NavigationListItem } from '@/widgets/lists/rows'
import { menuEntries, offeredOperations, type MenuEntry, type MenuOperation } from './menuEntries'
import { openMenuEntry } from './openMenuEntry'

const capitalised = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** The company's own word for personal matters, as it stands over a screen and in the menu. */
export const personalMatterTitle = (isNewer: boolean): string =>
  isNewer
    ? capitalised(customPersonalMatterLabel())
    : getCustomPersonalMatterText().split(' ').map(capitalised).join(' ')

function nameOf(operation: MenuOperation, isNewer: boolean): string {
  if (operation === 'showPersonalMatter') return personalMatterTitle(isNewer)
  const { label } = menuEntries[operation]
  return isNewer ? capitalised(i18n.t(label)) : t(label)
}

export function menuRows(isNewer: boolean): NavigationListItem[] {
  const { employee, company } = rootScope
  const operations = offeredOperations({ employee, company, isAndroid: isAndroid(), isNewer })
  return [
    { divider: true, title: t('my-profile.my-info') },
    ...operations.map((operation): NavigationListItem => {
      const { icon, badge }: MenuEntry = menuEntries[operation]
      return {
        name: nameOf(operation, isNewer),
        leftIcon: icon,
        rightText: (badge && rootScope[badge]) || undefined,
        rightIcon: chevronForward,
        action: () => void openMenuEntry(operation),
      }
    }),
  ]
}
