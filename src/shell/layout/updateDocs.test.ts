import { beforeEach, expect, test } from 'vitest'
import { appStore } from '@/core/appStore'
import { rootScope } from '@/core/rootScope'
import type { Company, Employee } from '@/core/types'
import { updateDocs } from './updateDocs'

const document = (type: string, name: string) => ({ type, name, hmac: `${name}-` })

beforeEach(() => {
  Object.assign(rootScope, {
    company: { documents: [document('policy', 'a.pdf'), document('logo', 'b.png')] } as unknown as Company,
    employee: {
      _id: 'me',
      documents: [document('payslip', 'c.pdf'), document('payslip', 'd.pdf')],
    } as Employee,
    companyFileTypes: [{ group: '', type: 'policy' }],
    payrollFileTypes: [{ group: '', type: 'payslip' }],
    companyDocsBadge: undefined,
    read_documents_map: undefined,
  })
})

test('what has no read date is unread, also when it is counted again', () => {
  rootScope.read_documents_map = { 'c.pdf-c_pdf': { read_date: new Date() } }
  updateDocs()
  updateDocs()
  expect([rootScope.companyDocsBadge, rootScope.payrollDocsBadge]).toEqual([1, 1])
  expect(appStore.state.companyDocsBadge).toBe(1)
  expect(rootScope.userPersonalDocuments).toBeUndefined()
})

test('until the read marks are known the lists show and the badges stay', () => {
  rootScope.companyDocsBadge = 7
  updateDocs()
  expect(rootScope.payrollDocuments).toHaveLength(2)
  expect(rootScope.companyDocsBadge).toBe(7)
})

test('without an employee record nothing is unread', () => {
  rootScope.employee = {} as Employee
  rootScope.read_documents_map = {}
  updateDocs()
  expect([rootScope.userCompanyDocuments?.length, rootScope.companyDocsBadge]).toEqual([1, 0])
})

test('documents that the company hides are not counted, for nobody could ever read them', () => {
  rootScope.read_documents_map = {}
  Object.assign(rootScope.company!, { parametrization: { hide_payroll_docs: true } })
  updateDocs()
  expect([rootScope.companyDocsBadge, rootScope.payrollDocsBadge]).toEqual([1, 0])
})
