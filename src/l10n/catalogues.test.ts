import { describe, expect, test } from 'vitest'
import type { Catalogue } from './catalogues'

const files = import.meta.glob<Catalogue>('./catalogues/*.json', { import: 'default', eager: true })
const sources = import.meta.glob<string>(['/src/**/*.{ts,vue}', '!/src/**/*.test.ts'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

type Texts = Map<string, string>

function flatten(group: Catalogue, path = ''): [string, string][] {
  return Object.entries(group).flatMap(([name, value]) =>
    typeof value === 'string' ? [[path + name, value]] : flatten(value, `${path}${name}.`),
  )
}

const catalogues = new Map<string, Texts>(
  Object.entries(files).map(([file, catalogue]) => [
    file.replace(/^.*\/|\.json$/g, ''),
    new Map(flatten(catalogue)),
  ]),
)
const reference = catalogues.get('es')!
const keys = [...reference.keys()]

const inFamily = (family: string, names: string) => names.split(' ').map((name) => `${family}.${name}`)

/** Nothing is shown for these, in any language. */
const alwaysEmpty = [
  'absence-inbox.validate-the-leave-of-s',
  'my-contracts.you-dont-haveany-documents-available-for-download',
  'request-categories.focus_group',
  'request-categories.request',
]

/** The Catalan of Spain leaves them to the common one. */
const absentInSpain = [
  ...inFamily(
    'common',
    'account account_change allowance amount canceled certified_delivery change_manager currency done ' +
      'employees evaluation from mileage pending project rejected select-account select-all ' +
      'select-project shift_confirmation shift_swap signature ticket time_report to vacation',
  ),
  'common-requests.no-requests-period',
  'edit-holder-modal.disability',
  'inbox-all-label',
  'inbox-filters-modal.request-custom-dates',
  ...inFamily(
    'toasts',
    'approval-flow-in-progress-cannot-save blocked_clocking clocking_overlap_within_closed_clocking ' +
      'clocking_overlap_within_opened_clocking clockings-already-exist-on-request-dates ' +
      'clockings-already-exist-on-request-dates-cant-approve clocking-should-not-be-modified ' +
      'error-checking-clockings-on-request-dates error-existing-clockings-on-request-dates',
  ),
]

const absent: Record<string, string[]> = { 'ca-ES': [...absentInSpain, 'common.scanning-expense'] }

/** What a caller or the screen does something with: placeholders, tags, and the blank before an appended value. */
function workingParts(text: string): string[] {
  return (text.match(/\{\{\w+\}\}|<\/?\w+|[{}]|^\s|\s$/g) ?? []).sort()
}

describe.each([...catalogues])('%s', (locale, texts) => {
  test('has every key of the reference and no other', () => {
    const expected = keys.filter((key) => !absent[locale]?.includes(key))
    expect([...texts.keys()].sort()).toEqual(expected.sort())
  })

  test('leaves only the agreed texts empty', () => {
    const found = [...texts].filter(([, text]) => text === '').map(([key]) => key)
    expect(found.sort()).toEqual(alwaysEmpty)
  })

  test('keeps the placeholders, the markup and the closing blank of each text', () => {
    const parts = [...texts].filter(([, text]) => text !== '').map(([key, text]) => [key, workingParts(text)])
    expect(parts).toEqual(parts.map(([key]) => [key, workingParts(reference.get(String(key)) ?? '')]))
  })
})

/** Keys written out in a call of a translator, also those of a choice: t(isNew ? 'common.send' : 'common.save'). */
function keysUsedIn(source: string): string[] {
  return [...source.matchAll(/(?<![\w$])(?:\$?t|tMarkup|translate)\(([^,(){}]*)/g)].flatMap(([, argument]) =>
    [...argument.matchAll(/(?:^|[?:|])\s*(['"`])([\w.-]+)\1\s*(?=$|[:|])/g)].map(([, , key]) => key),
  )
}

test.each([
  ["t('common.send')", ['common.send']],
  ["i18n.t(\n  'common.send',\n)", ['common.send']],
  ["t(mode === 'new' ? 'common.send' : 'common.save', { mode: 'x' })", ['common.send', 'common.save']],
  ["t('toasts.' + code) + t(`toasts.${code}`) + get('language')", []],
])('finds the keys of %s', (source, expected) => {
  expect(keysUsedIn(source)).toEqual(expected)
})

test('every family by which a value is named is in the reference', () => {
  const families = Object.values(sources).flatMap((source) =>
    [...source.matchAll(/nameOfValue\(\s*'([\w.-]+)'/g)].map(([, family]) => family),
  )
  expect(families).toContain('task_inbox.task_detail.status')
  expect(families.filter((family) => !keys.some((key) => key.startsWith(`${family}.`)))).toEqual([])
})

test('every key that a screen asks for is in a catalogue', () => {
  const known = new Set([...catalogues.values()].flatMap((texts) => [...texts.keys()]))
  const unknown = Object.entries(sources).flatMap(([file, source]) =>
    keysUsedIn(source)
      .filter((key) => !known.has(key))
      .map((key) => `${key} in ${file}`),
  )
  expect(unknown).toEqual([])
})
