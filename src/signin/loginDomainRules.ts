import { settings, type OktaTenant } from '@/core/settings'

/** How people of a domain sign in. The text is looked for anywhere in the address, unless it must be all of it. */
export interface LoginDomainRule {
  text: string
  match: 'as typed' | 'in lower case' | 'whole address'
  method:
    { name: 'microsoft' } | { name: 'refuse'; messageKey: string } | { name: 'okta'; tenant: OktaTenant }
}

export type SignInMethod = LoginDomainRule['method'] | { name: 'password' }

const withMicrosoft =
  (match: LoginDomainRule['match']) =>
  (text: string): LoginDomainRule => ({ text, match, method: { name: 'microsoft' } })

const throughOkta = (text: string, match: LoginDomainRule['match'], tenant: OktaTenant): LoginDomainRule => ({
  text,
  match,
  method: { name: 'okta', tenant },
})

const [firstTenant] = settings.oktaTenants

/** In this order: the first that matches decides. */
export const loginDomainRules: LoginDomainRule[] = [
  withMicrosoft('as typed')('@dravelton.example'),
  ...[
    'grupo-albera.example',
    'albera-energia.example',
    'albera-agua.example',
    'albera-obras.example',
    'albera-servicios.example',
    'albera-digital.example',
    'albera-internacional.example',
  ].map(withMicrosoft('as typed')),
  ...['sorvena.example', 'tiendas.sorvena.example'].map(withMicrosoft('in lower case')),
  {
    text: '@oficinas-dravelton.example',
    match: 'as typed',
    method: { name: 'refuse', messageKey: 'login.alerts.error_dravelton' },
  },
  ...settings.oktaTenants.map((tenant) => throughOkta(tenant.domain, 'in lower case', tenant)),
  ...(firstTenant ? [throughOkta('prueba.okta@quorvelin.example', 'whole address', firstTenant)] : []),
]

function matches({ text, match }: LoginDomainRule, address: string): boolean {
  if (match === 'whole address') return address === text
  return (match === 'in lower case' ? address.toLowerCase() : address).includes(text)
}

/** The address alone decides how its owner signs in. */
export const methodFor = (address: string, rules = loginDomainRules): SignInMethod =>
  rules.find((rule) => matches(rule, address))?.method ?? { name: 'password' }
