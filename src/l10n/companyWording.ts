import { appStore } from '@/core/appStore'
import { getCompany } from '@/core/companies'
import { rootScope } from '@/core/rootScope'
import type { Company } from '@/core/types'
import { i18n, t } from './translator'

type Wording = Pick<Company, 'parametrization'>
type Translate = (key: string) => string

function overtimeOf(company: Partial<Wording> | undefined, key: string, translate: Translate): string {
  const { custom_overtime, custom_overtime_text } = company?.parametrization ?? {}
  return (custom_overtime && custom_overtime_text) || translate(key)
}

function personalMatterOf(company: Partial<Wording> | undefined, translate: Translate): string {
  const { custom_personal_matter, custom_personal_matter_text } = company?.parametrization ?? {}
  if (!custom_personal_matter) return translate('custom_personal_matter.personal_matters')
  return custom_personal_matter_text || translate('custom_personal_matter.overtime')
}

/**
 * A company's own word for overtime, on the classic screens and in the newer views: that of the company whose request is
 * shown, or of the active one.
 */
export const getCustomOvertimeText = (key = 'overtime.overtime', companyId?: string) =>
  overtimeOf(getCompany(companyId), key, t)
export const customOvertimeLabel = (key?: string, companyId?: string) =>
  overtimeOf(getCompany(companyId), key || 'overtime.overtime', i18n.t)

/** The company's own word for personal matters, on the classic screens and in the newer views. */
export const getCustomPersonalMatterText = () => personalMatterOf(rootScope.company, t)
export const customPersonalMatterLabel = (company?: Partial<Wording>) =>
  personalMatterOf(company ?? appStore.state.company, i18n.t)
