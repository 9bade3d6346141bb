import { beforeEach, expect, test } from 'vitest'
import {
  findEmployeePolicy,
  get_overtime_types,
  get_parametrization,
  get_parametrization_array,
  is_absence_allowed_employee,
} from './policies'
import { rootScope } from './rootScope'
import type { Company, CompanyParametrization, ContractData, Employee, Workplace } from './types'

const options = [{ _id: 'a' }, { _id: 'b' }, { _id: 'c' }]
const company = (parametrization: CompanyParametrization, workplace?: Partial<Workplace>): Company => ({
  _id: 'c1',
  parametrization,
  workplaces: [{ _id: 'w1', ...workplace }],
})
const employee = (contract_data?: ContractData): Employee => ({
  _id: 'e1',
  contract_data: { workerplace: 'w1', ...contract_data },
})

beforeEach(() => {
  rootScope.company = undefined
})

test.each([
  // options, contract's, workplace's, company's, answer of the classic screens, answer of the newer views
  [options, 'b', 'c', 'c', 'b', 'b'],
  [options, 'gone', undefined, 'c', 'c', undefined],
  [options, undefined, undefined, 'c', 'c', 'c'],
  [options, undefined, 'gone', 'c', 'a', undefined], // the company is not asked again
  [options, undefined, undefined, 'gone', 'a', undefined],
  [options, undefined, undefined, undefined, undefined, undefined],
  [[{ _id: 'a' }], undefined, undefined, undefined, 'a', undefined],
  [[], undefined, 'a', 'a', undefined, undefined],
])(
  'of %j, with contract %s, workplace %s, company %s: %s, in newer views %s',
  (mileages, own, ofWorkplace, ofCompany, answer, newerAnswer) => {
    const asked = company(
      { mileages, default_mileages_id: ofCompany },
      { parametrization: { default_mileages_id: ofWorkplace } },
    )
    expect(get_parametrization(employee({ mileages_id: own }), asked, 'mileages')?._id).toBe(answer)
    expect(findEmployeePolicy('mileages', employee({ mileages_id: own }), asked)?._id).toBe(newerAnswer)
  },
)

test.each([
  [['c', 'gone', 'a'], 'b', ['c', 'a']],
  [['gone'], 'b', []],
  [undefined, 'b', ['b']],
  [undefined, 'gone', []],
  [undefined, undefined, ['a', 'b', 'c']],
])('locations %j of the employee, %s of the workplace', (own, ofWorkplace, ids) => {
  const asked = company({ locations: options }, { parametrization: { default_allowances_id: ofWorkplace } })
  const found = get_parametrization_array(
    employee({ locations: own }),
    asked,
    'locations',
    'default_allowances_id',
  )
  expect(found?.map(({ _id }) => _id)).toEqual(ids)
})

test.each([
  [['gone'], ['b'], []],
  [undefined, ['b'], ['b']],
  [[], [], ['a', 'b', 'c']],
])('overtime types %j of the employee, %j of the workplace', (overtimes, ofWorkplace, ids) => {
  const asked = company({ overtimes: options }, { parametrization: { overtimes: ofWorkplace } })
  expect(get_overtime_types({ ...employee(), overtimes }, asked)?.map(({ _id }) => _id)).toEqual(ids)
})

test.each([
  [{}, { x_hidden: true }, '1', true],
  [{ x_hidden: 1 }, {}, undefined, false],
  [undefined, { x_hidden: '1' }, undefined, false],
  [undefined, undefined, '1', false],
  [undefined, undefined, '0', true],
])('absence with employee %j, workplace %j, company %s', (own, ofWorkplace, ofCompany, allowed) => {
  const asked = company({ absences: { x_hidden: ofCompany } }, { absences_customization: ofWorkplace })
  expect(is_absence_allowed_employee('x', { ...employee(), absences_customization: own }, asked)).toBe(
    allowed,
  )
})
