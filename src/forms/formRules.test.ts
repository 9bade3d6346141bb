import { expect, test } from 'vitest'
import { isFilled, validateFormAnswer } from './answerRules'
import { evaluateFormLogic, formElementsOf } from './formLogic'
import type { FormElement, FormRule } from './formTypes'
import { scoreOf } from './score'

const asks = (comparison: string, value: unknown, to?: string): FormRule => ({
  operator: 'single',
  conditions: [{ field: 'a', comparison, value }],
  to,
})
const always = (to: string): FormRule => ({ operator: 'always', to })
/** Elements "1" to "count", with the rules of some. */
const questions = (count: number, logic: Record<number, FormRule[]>): FormElement[] =>
  Array.from({ length: count }, (_, index) => ({ key: String(index + 1), logic: logic[index + 1] }))
const shown = (form: FormElement[], answers = {}) =>
  formElementsOf({ form }, answers)
    .map(({ key }) => key)
    .join('')

const branching = questions(6, { 1: [asks('eq', 'yes', '5'), { operator: 'else', to: '3' }] })
test.each([
  ['a rule that holds', branching, { a: 'yes' }, '156'],
  ['the other path; texts compare with their case', branching, { a: 'Yes' }, '13456'],
  ['a target that nobody has', questions(3, { 1: [always('x')] }), {}, '123'],
  ['the end', questions(3, { 1: [always('end')] }), {}, '1'],
  [
    'a way back hides what follows, until a rule leads on',
    questions(10, { 5: [always('2')], 7: [always('9')] }),
    {},
    '12345910',
  ],
  ['a way back to the element itself', questions(3, { 2: [always('2')] }), {}, '12'],
  ['skipped rules are not heard', questions(5, { 1: [always('4')], 2: [always('end')] }), {}, '145'],
  [
    'groups in groups',
    [{ key: 'g', logic: [always('end')], form: [{ key: 'x' }, { form: [{ key: 'y' }] }] }, { key: 'z' }],
    {},
    'xyz',
  ],
  ['two of the same key', [{ key: 'x', logic: [always('y')] }, { key: 'x' }, { key: 'y' }], {}, 'xxy'],
] as [string, FormElement[], object, string][])('%s', (_, form, answers, expected) => {
  expect(shown(form, answers)).toBe(expected)
})

test.each([
  ['eq', true, { one: false }, true],
  ['eq', true, 0, false],
  ['eq', false, undefined, true],
  ['eq', 3, '3', false],
  ['ne', 'x', undefined, true],
  ['lt', 10, '9', true],
  ['lt', '10', '9', false], // as texts
  ['gte', 0, undefined, false],
  ['lt', 5, '', false],
  ['gt', 0, new Date(1), true],
  ['starts-with', 'ma', 'Madrid', true],
  ['contain', '', 'x', true],
  ['contain', '', undefined, false],
  ['not-contain', 'x', undefined, true],
  ['toString', 'x', 'x', false],
])('%s %o with the answer %o: %s', (comparison, value, a, holds) => {
  expect(evaluateFormLogic(asks(comparison, value), { a })).toBe(holds)
})

test('nested rules', () => {
  const bare = { field: 'a', comparison: 'eq', value: 1 }
  const both: FormRule = {
    operator: 'and',
    conditions: [asks('eq', 1), { operator: 'or', conditions: [asks('eq', 2), asks('gt', 0)] }],
  }
  expect(evaluateFormLogic(both, { a: 1 })).toBe(true)
  expect(evaluateFormLogic({ operator: 'and', conditions: [] }, {})).toBe(true)
  expect(evaluateFormLogic({ operator: 'or', conditions: [] }, {})).toBe(false)
  expect(evaluateFormLogic({ operator: 'and', conditions: [bare] }, { a: 1 })).toBe(false)
})

const required = { required: true }
test.each([
  ['input', required, '  ', false],
  ['number', { required: true, min: 1 }, 0, false],
  ['number', { min: 1 }, 0, true],
  ['number', { min: 1 }, Number.NaN, true],
  ['number', { max: 5 }, 6, false],
  ['number', required, Number.NaN, false],
  ['rate', {}, undefined, false],
  ['grade', { required: true, max: 5 }, 0, true],
  ['checkbox', {}, { one: false }, false],
  ['select', { required: true, multiple: true }, [], false],
  ['switch', required, undefined, false],
  ['switch', required, false, true],
  ['rich-text', required, undefined, true],
])('%s %o takes %o: %s', (type, options, answer, isValid) => {
  expect(validateFormAnswer({ key: 'a', type, options }, { a: answer })).toBe(isValid)
})

test('a box that is ticked again counts as not answered', () => {
  expect(isFilled({ key: 'a', type: 'checkbox' }, { a: { one: false } })).toBe(false)
  expect(isFilled({ key: 'a', type: 'grade' }, { a: 0 })).toBe(false)
})

test('a test is worth what its right answers are', () => {
  const elements = ['a', 'b', 'c', 'd', 'e'].map((key) => ({ key }))
  const marking = {
    correct_answers: { a: '1', b: '1', c: '1', d: { x: true }, e: 7 },
    answers_points: { b: 2, c: 0 },
    config: { score_per_question: 1 },
  }
  const answers = { a: '1', b: '1', c: '2', d: { x: true, y: true }, e: 7 }
  expect(scoreOf(elements, answers, marking)).toEqual({ points: 4, totalPoints: 6 })
})
