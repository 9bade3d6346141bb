import { expect, test, vi } from 'vitest'

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })

const { provideCatalogue } = await import('./catalogues')
const { applyLanguage, i18n, t, tMarkup } = await import('./translator')
const { nameOfValue } = await import('./valueNames')

for (const code of ['en', 'fr', 'es', 'pt-pt', 'ca', 'es-MX'])
  provideCatalogue(code, { spoken: { as: code } })
provideCatalogue('ca-ES', { spoken: { as: 'ca-ES', by: '' } })
provideCatalogue('es', {
  spoken: { as: 'es', by: 'es' },
  asks: '¿De <strong>{{employee}}</strong>{{absence}}?',
})

test.each([
  ['pt-pt', 'pt-pt', 'pt-pt'],
  ['pt-PT', 'pt-pt', 'pt-pt'],
  ['pt', 'pt-pt', 'pt-pt'],
  ['pt-BR', 'pt-pt', 'pt-pt'],
  ['es-MX', 'es-MX', 'es-MX'],
  ['ca-ES', 'ca', 'ca-ES'],
  ['fr-CA', 'fr', 'fr'],
  ['ja', 'en', 'es'],
])('%s is spoken as %s, and by the newer views as %s', async (code, classic, newer) => {
  await applyLanguage(code)
  expect([t('spoken.as'), i18n.t('spoken.as')]).toEqual([classic, newer])
})

test('a text that is missing comes from the next catalogue, an empty one stays empty', async () => {
  await applyLanguage('ca-ES')
  expect([i18n.t('spoken.by'), i18n.t('asks'), t('spoken.nobody')]).toEqual([
    '',
    '¿De <strong>{{employee}}</strong>{{absence}}?',
    'spoken.nobody',
  ])
})

test.each([
  ['by', 'es'],
  ['waiting_for_payroll', 'Waiting for payroll'],
  [undefined, ''],
  [null, ''],
  [42, ''],
])('the value %s of a record is called "%s"', async (value, name) => {
  await applyLanguage('es')
  expect(nameOfValue('spoken', value, i18n.t)).toBe(name)
})

test('a name with angle brackets is shown as it is, also where the text is markup', async () => {
  await applyLanguage('es')
  const values = { employee: 'Ana <R&D>' }
  expect(t('asks', values)).toBe('¿De <strong>Ana <R&D></strong>?')
  expect(tMarkup('asks', values)).toBe('¿De <strong>Ana &lt;R&amp;D&gt;</strong>?')
})
