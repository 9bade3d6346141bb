/*
 * Checks how a request sent by a task is named, and which screen its link leads to. The people
 * store is filled before any row runs, because requestName looks a person up there when the
 * request carries only an id.
 */
import { beforeAll, expect, test } from 'vitest'
import { appStore } from '@/core/appStore'
import { requestName, screenOfLink, type RelatedRequest } from './relatedRequests'

const person = { firstName: 'Nadia', lastName: 'Haddad' }
// Without a catalogue its texts show as their keys.
beforeAll(() => {
  appStore.actions.setAllPeopleUnique([{ _id: 'ana', firstName: 'Ana', lastName: 'Ruiz', lastName2: 'Gil' }])
})

// "ana" is in the store and "gone" is not, so the latter's name ends after its subject, without a
// dangling "common.at".
test.each<[Partial<RelatedRequest>, string]>([
  [{ type: 'signature', shortDesc: 'Contrato', to_employees: person }, 'Contrato common.at Nadia Haddad'],
  [{ type: 'signature', shortDesc: 'Contrato', employees_id: 'ana' }, 'Contrato common.at Ana Ruiz Gil'],
  [{ type: 'signature', shortDesc: 'Contrato', employees_id: 'gone' }, 'Contrato'],
  [{ type: 'form', subtype: 'survey', name: 'Clima', to_employees: person }, 'Clima common.at Nadia Haddad'],
  [{ type: 'form', subtype: 'evaluation', name: 'Clima' }, 'common.evaluate'],
  [{ type: 'form', subtype: 'test', name: 'Clima' }, 'common.survey'],
])('%o is called "%s"', (request, name) => {
  expect(requestName(request as RelatedRequest)).toBe(name)
})

// The kind is found anywhere within the type, so "massive_signature" and "massive_form" lead where
// "signature" and "form" would.
test.each([
  ['massive_signature', 'signature_from_process_task_detail'],
  ['certified_delivery', 'certified_delivery_from_process_task_detail'],
  ['massive_form', 'form_from_process_task_detail'],
  ['vacation', undefined],
])('a request of type %s opens on its screen', (type, screen) => {
  expect(screenOfLink({ type })).toBe(screen)
})
