import { rootScope } from '@/core/rootScope'
import { t } from './translator'

/** The company's own word for overtime. */
export function getCustomOvertimeText(key = 'overtime.overtime'): string {
  const { custom_overtime, custom_overtime_text } = rootScope.company?.parametrization ?? {}
  return (custom_overtime && custom_overtime_text) || t(key)
}

/** The company's own word for personal matters. */
export function getCustomPersonalMatterText(): string {
  const { custom_personal_matter, custom_personal_matter_text } = rootScope.company?.parametrization ?? {}
  if (!custom_personal_matter) return t('custom_personal_matter.personal_matters')
  return custom_personal_matter_text || t('custom_personal_matter.overtime')
}
