import type { LocationQuery } from 'vue-router'
import { appStore } from '@/core/appStore'
import { rootScope } from '@/core/rootScope'
import { applyCompanyTheme, applyThemeColor, theme } from '@/core/theme'
import { applyLanguage } from '@/l10n/translator'
import { isAndroid } from '@/platform/device'
import { samplePeople } from './samplePeople'

/** What can be chosen for the samples; the first choice holds until another is made. */
export const sampleSettings = {
  color: { orange: '#F57C00', dark: '#14324F', light: '#F4D35E' },
  text: { normal: '100%', large: '150%', largest: '200%' },
  language: { es: 'es', en: 'en', de: 'de' },
} satisfies Record<string, Record<string, string>>

function chosen(query: LocationQuery, name: keyof typeof sampleSettings): string {
  const choices: Record<string, string> = sampleSettings[name]
  return choices[String(query[name])] ?? Object.values(choices)[0]
}

/** Gives the samples a signed-in user and a company with the chosen look. */
export function dressSession(query: LocationQuery): void {
  const color = chosen(query, 'color')
  const company = { _id: `company-${color}`, parametrization: { color } }
  const [user] = samplePeople(1)
  appStore.actions.setCompany(company)
  appStore.actions.setEmployee(user)
  appStore.actions.setIsAndroid(isAndroid())
  rootScope.company = company
  rootScope.employee = user
  theme.APP_COLOR = color
  applyCompanyTheme(company)
  applyThemeColor(color)
  document.documentElement.style.fontSize = chosen(query, 'text')
  void applyLanguage(chosen(query, 'language'))
}
