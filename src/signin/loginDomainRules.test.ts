import { expect, test } from 'vitest'
import { methodFor } from './loginDomainRules'

test.each([
  ['ana@dravelton.example', 'microsoft'],
  ['ana@Dravelton.example', 'password'], // this bank's row takes the address as typed
  ['ana@SORVENA.example', 'microsoft'],
  ['ana@grupo-albera.example.org', 'microsoft'], // a domain without its at sign is found anywhere
  ['ana@oficinas-dravelton.example', 'refuse'],
  ['grupo-albera.example@oficinas-dravelton.example', 'microsoft'], // the earlier row decides
  ['Ana@Peldra.example', 'okta'],
  ['prueba.okta@quorvelin.example', 'okta'],
  ['otra.prueba.okta@quorvelin.example', 'password'], // this row is one whole address
  ['ana.ruiz@miravalle.example', 'password'],
])('%s signs in by %s', (address, method) => {
  expect(methodFor(address).name).toBe(method)
})
