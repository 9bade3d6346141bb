import { beforeEach, expect, test } from 'vitest'
import { getExtension, isFileType, isPdf, notificationKey } from './files'
import {
  displayDescriptionFromProjectCode,
  displayNameFromMasterTable,
  getAbsenceTitleByRequestType,
  getCoinForCode,
  getDocumentLabel,
} from './labels'
import { rootScope } from './rootScope'

beforeEach(() => {
  rootScope.company = {
    _id: 'c1',
    parametrization: {},
    projects: [
      { _id: 'floor', accountProject: '7', description: 'Floor' },
      { _id: 'roof', accountProject: '7', description: 'Roof' },
    ],
  }
  rootScope.has_related_companies = true
  rootScope.all_companies = [{ _id: 'c2', parametrization: {} }]
  rootScope.coinTypes = [
    { code: 'EUR', name: 'Euro' },
    { code: 'USD', name: 'Dollar' },
  ]
  rootScope.absenceTypes = [{ code: 'test', name: 'Exam', shortName: '' }]
  rootScope.companyFileTypes = [{ group: 'g', type: 'rules', label: 'House rules' }]
})

test.each([
  [7, undefined, 'Roof'],
  ['roof', undefined, 'Roof'],
  ['8', undefined, ''],
  ['7', 'c2', 'No se ha encontrado'],
  ['7', 'c3', 'No se ha encontrado'],
  ['', undefined, undefined],
])('project %s of company %s', (code, company, text) => {
  expect(displayDescriptionFromProjectCode(code, company)).toBe(text)
})

test('labels by code', () => {
  const rows = [
    { code: '1', name: 'old' },
    { code: '1', name: 'new' },
  ]
  expect(displayNameFromMasterTable(rows, 1)).toBe('new')
  expect(displayNameFromMasterTable(rows, '2')).toBe('')
  expect(displayNameFromMasterTable(undefined, '1')).toBeUndefined()
  expect([getCoinForCode('USD')?.code, getCoinForCode('GBP')?.code]).toEqual(['USD', 'EUR'])
  expect([getAbsenceTitleByRequestType('test'), getAbsenceTitleByRequestType('x')]).toEqual([
    'Exam',
    undefined,
  ])
})

test.each([
  [{ subject: '', sufix: 'May', type: 'rules' }, 'May'],
  [{ type: 'rules' }, 'House rules'],
  [{ type: 'other' }, ''],
])('document %j is called "%s"', (document, label) => {
  expect(getDocumentLabel(document)).toBe(label)
})

test.each([
  ['photo.v2.JPG', 'jpg', 'image', false],
  ['letter.docx', 'docx', undefined, false],
  ['payslip', 'pdf', 'pdf', true],
  ['', undefined, false, true],
])('file "%s"', (name, extension, kind, pdf) => {
  expect([getExtension(name), isFileType(name), isPdf([{ name }])]).toEqual([extension, kind, pdf])
})

test('no files are no PDF, and dots never reach the read map', () => {
  expect(isPdf([])).toBe(false)
  expect(notificationKey({ hmac: 'h.', name: 'nomina.2024.pdf' })).toBe('h.nomina_2024_pdf')
})
