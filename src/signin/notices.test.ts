// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { resetRootScope, rootScope } from '@/core/rootScope'
import type { Company, Employee, WhoAmI } from '@/core/types'
import { showNotices } from './notices'

const openModal = vi.hoisted(() => vi.fn())
vi.mock('@/widgets/modals/modals', () => ({ openModal }))

const close = vi.fn(async () => {})
const whoAmI: WhoAmI = { registered_login: { new_login: true, tittle: 'Nuevo', body: '' } }
const nadia: Employee = { _id: 'n', email: 'nadia@miravalle.example' }
const banker: Employee = { _id: 'b', email: 'b@dravelton.example' }
const company = (security_warning: boolean): Company => ({
  _id: 'here',
  parametrization: { security_warning },
})

beforeEach(() => {
  resetRootScope()
  openModal.mockReset().mockResolvedValue({ close, closed: new Promise(() => {}) })
  rootScope.gdpr_modal = rootScope.new_login_modal = false
  rootScope.whoAmI = whoAmI
})

test.each([
  ['an employee', nadia, true, { gdpr_modal: true, new_login_modal: true }],
  ['an employee whose company wants no warnings', nadia, false, { gdpr_modal: true, new_login_modal: false }],
  [
    'a company user without an employee record',
    undefined,
    true,
    { gdpr_modal: false, new_login_modal: true },
  ],
  ['somebody of the bank', banker, true, { gdpr_modal: false, new_login_modal: false }],
])('%s sees the notices meant for him', async (_, user, warns, open) => {
  rootScope.company = company(warns)
  await showNotices(whoAmI, rootScope.company, user)
  expect(rootScope).toMatchObject(open)
})

test('a second load opens no second notice, and the end of the session closes the open one', async () => {
  rootScope.company = company(false)
  await showNotices(whoAmI, rootScope.company, nadia)
  await showNotices(whoAmI, rootScope.company, nadia)
  expect(openModal).toHaveBeenCalledTimes(1)

  resetRootScope()
  await vi.waitFor(() => expect(close).toHaveBeenCalled())
})
