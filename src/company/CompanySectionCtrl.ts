import { briefcaseOutline, chevronForward } from 'ionicons/icons'
import { computed } from 'vue'
import { go, screenState } from '@/core/navigation'
import { renewSession } from '@/core/renewSession'
import { rootScope } from '@/core/rootScope'
import { customLogo } from '@/core/themeStyles'
import { t } from '@/l10n/translator'
import { showActionSheet } from '@/platform/actionSheet'
import type { NavigationListItem } from '@/widgets/lists/rows'
import { allowedCompanies, limitCompanyName } from './companyChoice'
import { companySections, noSections, type CompanySection } from './companySections'
import { switchCompany } from './switchCompany'

/** The rows of the sections, with how much there is to read. */
export const sectionRows = (
  sections: readonly CompanySection[],
  unreadDocuments: number | undefined,
  { translate, open }: { translate: (key: string) => string; open: (screen: string) => unknown },
): NavigationListItem[] =>
  sections.map(({ label, picture, screen }) => ({
    name: translate(label),
    leftImg: picture,
    rightText: (screen === 'documents' && unreadDocuments) || undefined,
    rightIcon: chevronForward,
    action: () => void open(screen),
  }))

/** What the company shares, and the way to the user's other companies. */
export function CompanySectionCtrl() {
  const companies = () => rootScope.whoAmI?.companiesAuthz ?? []

  async function changeCompany() {
    if (companies().length === 1) return
    const offered = allowedCompanies(rootScope.whoAmI)
    const chosen = await showActionSheet({
      title: t('actions.switch_company'),
      buttons: offered.map(({ name = '' }) => ({ text: name, icon: briefcaseOutline })),
      cancel: t('actions.cancel'),
    })
    if (chosen) await switchCompany(offered[chosen - 1]._id)
  }

  function open(screen: string) {
    // Who is away changes during the day.
    if (screen === 'calendar') void renewSession()
    return go(screenState(screen))
  }

  const isEmpty = computed(() => noSections(rootScope.company))
  return {
    title: computed(() => limitCompanyName(rootScope.company?.name, rootScope.whoAmI)),
    hasSeveralCompanies: computed(() => companies().length > 1),
    rows: computed(() =>
      sectionRows(companySections(rootScope.company), rootScope.companyDocsBadge, { translate: t, open }),
    ),
    changeCompany,
    logo: computed(() => (isEmpty.value && customLogo() ? rootScope.customCompanyLogoPath : undefined)),
    showsOtherCompanies: computed(() => isEmpty.value && companies().length !== 1),
  }
}
