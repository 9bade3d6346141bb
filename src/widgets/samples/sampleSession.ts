import { rootScope } from '@/core/rootScope'
import { updateCompany, updateEmployee } from '@/core/session'
import { applyThemeColor, theme } from '@/core/theme'
import { applyLanguage } from '@/l10n/translator'
import { isAndroid } from '@/platform/device'
import { samplePeople } from './samplePeople'

/** What can be chosen for the samples; the first choice holds until another is made. */
export const sampleSettings = {
  platform: { web: 'web', ios: 'ios', android: 'android' },
  color: { orange: '#F57C00', dark: '#14324F', light: '#F4D35E' },
  text: { normal: '100%', large: '150%', largest: '200%' },
  language: { es: 'es', en: 'en', de: 'de' },
}

/** The choices stand in the address, so that each can be looked at again. */
export const choice = (name: string): string => new URLSearchParams(location.search).get(name) ?? ''

export function addressWith(choices: Record<string, string>): string {
  const search = new URLSearchParams(location.search)
  for (const [name, value] of Object.entries(choices)) search.set(name, value)
  return `?${search}`
}

export const leaveSample = () => location.assign(addressWith({ samples: '' }))

function chosen(name: keyof typeof sampleSettings): string {
  const choices: Record<string, string> = sampleSettings[name]
  return choices[choice(name)] ?? Object.values(choices)[0]
}

/** Gives the samples a signed-in user and a company with the chosen look. */
export function dressSession(): void {
  const color = chosen('color')
  const company = { _id: 'company', parametrization: { color } }
  const [user] = samplePeople(1)
  updateCompany(company)
  updateEmployee(user)
  rootScope.isAndroid = isAndroid()
  theme.APP_COLOR = color
  applyThemeColor(color)
  document.documentElement.style.fontSize = chosen('text')
  void applyLanguage(chosen('language'))
}
