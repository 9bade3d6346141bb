// @vitest-environment happy-dom
import { beforeAll, expect, test } from 'vitest'
import type { Company, Request } from '@/core/types'
import { provideCatalogue } from '@/l10n/catalogues'
import es from '@/l10n/catalogues/es.json'
import { applyLanguage, t } from '@/l10n/translator'
import { screens } from '@/shell/routeTable'
import { kindsInFilter } from './newer/inbox/RequestsFilterStore'
import { nameOfKind } from './newer/inbox/requestRow'
import { allKinds, factsOf, kindOf, type Kind } from './kinds'
import { namesOfKind } from './kindNames'
import { creationTemplate, isNewerForm } from './menu/creationForms'
import { creationForms, detailForm } from './newer/forms'
import { requestTitle } from './newer/requestTitle'
import { screenFromNewerInbox, screenOfRequest } from './requestScreen'
import { newRequestTemplate } from './rules/newRequestTemplate'

/** They are sent by the backend, or filed under another name. */
const notInMenu: Kind[] = [
  'ticket',
  ...(['shift_confirmation', 'certified_delivery', 'form', 'survey', 'test', 'evaluation'] as const),
]
/** Listed by their subtypes. */
const notInFilter: Kind[] = ['expense', 'form']

const companies = [false, true].map((show_new_mobile_requests): Company => ({
  _id: 'c',
  parametrization: { show_new_mobile_requests },
}))
const files = import.meta.glob('../templates/**/*.vue')
const states = new Set(
  screens.filter(({ template }) => `../templates/${String(template)}.vue` in files).map(({ tabs }) => tabs),
)
const textsIn = (part: object | string): string[] =>
  typeof part === 'string' ? [part] : Object.values(part).flatMap(textsIn)
const texts = new Set(textsIn(es))
/** A kind without a text would be shown in its own words. */
const isText = (text: string) => Boolean(text) && texts.has(text)

beforeAll(async () => {
  provideCatalogue('es', es)
  provideCatalogue('en', {})
  await applyLanguage('es')
})

function hasForm(kind: Kind, company: Company): boolean {
  const isThere = Boolean(creationTemplate(kind, company))
  return isNewerForm(kind, company) ? isThere && Boolean(creationForms[kind]) : isThere
}

function hasScreens(request: Request): boolean {
  const opened = [screenFromNewerInbox(request), ...companies.map((one) => screenOfRequest(request, one))]
  return opened.every(
    ({ state }) => states.has(state) && (!state.endsWith('basic_request') || Boolean(detailForm(request))),
  )
}

// Clockings have screens of their own.
test.each(allKinds.filter((kind) => kind !== 'clocking'))('%s has all that a kind needs', (kind) => {
  const { type, option = '', views } = factsOf(kind)
  const request: Request = type ? { type, subtype: kind } : { type: kind }
  const isFiled = !notInMenu.includes(kind)
  const names = [nameOfKind(kind), namesOfKind(kindOf(request)), ...(views ? [requestTitle(request)] : [])]
  expect({
    menu: isText(t(option)),
    blank: Boolean(newRequestTemplate[kind]?.()),
    form: companies.every((company) => hasForm(kind, company)),
    screens: hasScreens(request),
    filter: kindsInFilter.includes(kind),
    names: names.filter((name) => !isText(name)),
  }).toEqual({
    menu: isFiled,
    blank: isFiled,
    form: isFiled,
    screens: true,
    filter: !notInFilter.includes(kind),
    names: [],
  })
})
