import { expect, test } from 'vitest'
import type { WhoAmI } from '@/core/types'
import { isCrossCompany } from './companyOfNotification'

const whoAmI: WhoAmI = {
  company: { _id: 'active', related_companies_id: ['run', 'related'] },
  companiesAuthz: [
    { _id: 'run', role: 'company' },
    { _id: 'related', role: 'employee' },
    { _id: 'apart', role: 'employee' },
  ],
}

test.each([
  ['request', 'run', undefined, false],
  ['request', 'related', undefined, true],
  ['request', 'apart', undefined, false],
  ['request', 'unknown', undefined, true],
  ['request', 'unknown', 'clocking', false],
  ['payroll', 'related', undefined, false],
])('a %s of the company "%s" (type %s) is looked at from the active one: %s', (entity, id, type, stays) => {
  expect(isCrossCompany({ entity, type, companies_id: id }, whoAmI)).toBe(stays)
})
