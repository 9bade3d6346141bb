import { describe, expect, test } from 'vitest'
import type { Company, Employee, FlexPaymentIncidence, FlexPaymentProduct, Request } from '@/core/types'
import { amountParts } from './amountRules'
import { offeredProducts } from './CurrentFlexPayments'
import { nextFlexPaymentStartDate } from './nextFlexPaymentStartDate'

const day = (text: string) => new Date(`${text}T09:30`)

describe('the next start of a product', () => {
  test.each([
    ['2024-03-10', '2017-02-01', 2, 1, '2024-04-01'],
    ['2024-04-10', '2017-02-01', 2, 1, '2024-06-01'],
    ['2024-03-31', '2017-02-01', 2, 1, '2024-06-01'],
    ['2024-02-10', '2024-01-15', 3, 0, '2024-04-15'],
    ['2024-04-10', '2024-01-15', 3, 0, '2024-04-15'],
    ['2024-04-15', '2024-01-15', 3, 0, '2024-07-15'],
    ['2024-02-10', '2024-01-31', 1, 0, '2024-03-02'],
    ['2024-04-10', '2024-06-01', 3, 0, '2024-09-01'],
  ])('on %s, with cycles from %s of %i months and %i days of notice', (now, start, period, notice, next) => {
    const product = { startDate: day(start), period, blackout_day: notice }
    expect(nextFlexPaymentStartDate(product, { data: {} }, day(now))).toEqual(day(next))
  })

  test.each([
    [undefined, '2024-04-10'],
    [false, '2024-04-15'],
    [true, '2024-04-15'],
  ])('at once only for a first request (disable: %s)', (disable, next) => {
    const product = { startDate: day('2024-01-15'), period: 3, instant_application: true }
    expect(nextFlexPaymentStartDate(product, { data: { disable } }, day('2024-04-10'))).toEqual(day(next))
  })
})

describe('the products on offer', () => {
  const now = day('2024-04-10')
  const product = (_id: string): FlexPaymentProduct => ({
    _id,
    code: _id,
    name: _id,
    startDate: day('2024-01-01'),
    period: 1,
  })
  const company = (workplaceList?: string[]) =>
    ({
      parametrization: { flex_payments: ['meal', 'bus', 'nursery'].map(product) },
      workplaces: [{ _id: 'plant', parametrization: { flex_payments: workplaceList } }],
    }) as unknown as Company
  const employee = (more: Partial<Employee> = {}): Employee => ({
    _id: 'ana',
    contract_data: { workerplace: 'plant' },
    ...more,
  })
  const incidence = (start: string, amount: number | undefined, end?: Date): FlexPaymentIncidence => ({
    type: 'flex_payment',
    subtype: 'meal',
    subtype_id: 'meal',
    start: day(start),
    end,
    amount,
  })

  test.each([
    ['the whole list', [], [], ['meal', 'bus', 'nursery']],
    ["the workplace's list", [], ['bus'], ['bus']],
    ["the employee's list, in its order", ['nursery', 'meal'], ['bus'], ['nursery', 'meal']],
    ['a single id', 'bus', [], ['bus']],
    ['nothing for ids that no product has', ['gone'], ['bus'], []],
  ])('%s', (_, own, workplaceList, expected) => {
    const offer = offeredProducts(employee({ flex_payments: own }), company(workplaceList), [], now)
    expect(offer?.map(({ _id }) => _id)).toEqual(expected)
  })

  const pending = (owner: string) =>
    ({
      type: 'flex_payment',
      subtype_id: 'meal',
      status: 'pending',
      employees_id: owner,
      data: { amount: 90 },
    }) as Request

  test.each<[string, FlexPaymentIncidence[], Request[], object]>([
    [
      'in force',
      [incidence('2024-02-01', 50)],
      [],
      { active: true, amount: 50, startDate: day('2024-02-01') },
    ],
    [
      'in force with a change to come',
      [incidence('2024-02-01', 50), incidence('2024-04-11', 80)],
      [pending('ana')],
      { amount: 50, startDate: day('2024-02-01'), willChangeDate: day('2024-04-11'), willChangeAmount: 80 },
    ],
    ['only to come', [incidence('2024-05-01', 80)], [], { active: true, startDate: day('2024-01-01') }],
    ['ended a moment ago', [incidence('2024-02-01', 50, new Date(now.getTime() - 1))], [], product('meal')],
    ['asked for', [], [pending('ana')], { approvalPending: true, amount: 90 }],
    ['asked for by somebody else', [], [pending('hugo')], product('meal')],
  ])('a product %s', (_, incidences, requests, expected) => {
    const [meal, bus] = offeredProducts(employee({ incidences }), company(), requests, now) ?? []
    expect(meal).toMatchObject(expected)
    if ('code' in expected) expect(meal).toEqual(expected)
    expect(bus).toEqual(product('bus'))
  })
})

test.each([
  ['a new request', { isNew: true, min: 50, max: 220 }, ['field']],
  ['one for a fixed price', { isNew: true, min: 40, max: 40 }, ['text']],
  ['a pending one', { status: 'pending', min: 50, max: 220 }, ['range', 'field']],
  ['a pending one for a fixed price', { status: 'pending', min: 40, max: 40 }, ['text']],
  ['a done one', { status: 'done', min: 50, max: 220 }, ['text']],
  ['a child of a done one', { status: 'done', min: 50, max: 220, isChild: true }, ['field']],
])('the amount of %s', (_, card, shown) => {
  const parts = Object.entries(amountParts(card)).filter(([, isShown]) => isShown)
  expect(parts.map(([part]) => part)).toEqual(shown)
})
