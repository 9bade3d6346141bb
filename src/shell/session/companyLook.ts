import { defaultColor } from '@/core/colors'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { applyStatusBarColor, applyThemeColor, theme } from '@/core/theme'
import type { Company } from '@/core/types'
import { DocumentCacheService } from '@/documents/DocumentCacheService'

/** Gives the app the company's colour, and its logo from the next start on. */
export function dressAs(company: Company, changesCompany: boolean): void {
  const color = company.parametrization.color
  const shown = color || defaultColor
  theme.APP_COLOR = shown
  persistentStorage.set('company_color', shown)
  applyThemeColor(shown)
  applyStatusBarColor(shown)
  // The logo of one company must not stand over the next.
  if (changesCompany) persistentStorage.remove('customCompanyLogoPath')
  if (color) keepLogo(company)
  void backUpSettings()
}

/** The logo shows from the next start on, before anything can be loaded. */
function keepLogo(company: Company): void {
  const cache = new DocumentCacheService('companies', undefined, true)
  for (const document of company.documents ?? []) {
    if (document.type !== 'logo') continue
    cache
      .getPicture({ ...document, holder_id: company._id })
      .then((address) => {
        if (persistentStorage.get('companyID') !== company._id) return
        persistentStorage.set('customCompanyLogoPath', address)
        return backUpSettings()
      })
      .catch(() => console.log('The logo could not be loaded'))
  }
}
