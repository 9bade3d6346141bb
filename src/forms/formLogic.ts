import type { AnswerMap, FormCondition, FormElement, FormRule, FormTemplate } from './formTypes'

/** Groups give way to their elements; what a group itself says takes no part. */
export const flattenFormElements = (elements: readonly FormElement[]): FormElement[] =>
  elements.flatMap((element) => (element.form ? flattenFormElements(element.form) : [element]))

const isAbsent = (answer: unknown) => answer === undefined || answer === null

const numberOf = (value: unknown) =>
  typeof value === 'string' && value.trim() === '' ? Number.NaN : Number(value)

function compare(answer: unknown, value: unknown, holds: (order: number) => boolean): boolean {
  if (isAbsent(answer) || isAbsent(value)) return false
  if (typeof answer === 'string' && typeof value === 'string') {
    return holds(answer === value ? 0 : answer < value ? -1 : 1)
  }
  const order = numberOf(answer) - numberOf(value)
  return !Number.isNaN(order) && holds(order)
}

const withTexts =
  (holds: (answer: string, value: string) => boolean) =>
  (answer: unknown, value: unknown): boolean =>
    !isAbsent(answer) && holds(String(answer).toLowerCase(), String(value ?? '').toLowerCase())

const contains = withTexts((answer, value) => answer.includes(value))

const comparisons: Record<string, (answer: unknown, value: unknown) => boolean> = {
  eq: (answer, value) => (typeof value === 'boolean' ? Boolean(answer) === value : answer === value),
  ne: (answer, value) => answer !== value,
  lt: (answer, value) => compare(answer, value, (order) => order < 0),
  gt: (answer, value) => compare(answer, value, (order) => order > 0),
  lte: (answer, value) => compare(answer, value, (order) => order <= 0),
  gte: (answer, value) => compare(answer, value, (order) => order >= 0),
  'starts-with': withTexts((answer, value) => answer.startsWith(value)),
  'ends-with': withTexts((answer, value) => answer.endsWith(value)),
  contain: contains,
  'not-contain': (answer, value) => !contains(answer, value),
}

function meets({ field = '', comparison = '', value }: FormCondition, answers: AnswerMap): boolean {
  return Object.hasOwn(comparisons, comparison) && comparisons[comparison](answers[field], value)
}

export function evaluateFormLogic({ operator, conditions }: FormRule, answers: AnswerMap): boolean {
  if (operator === 'always' || operator === 'else') return true
  if (!conditions) return false
  const holds = (condition: FormRule | FormCondition) => evaluateFormLogic(condition as FormRule, answers)
  if (operator === 'and') return conditions.every(holds)
  if (operator === 'or') return conditions.some(holds)
  return conditions.length > 0 && meets(conditions[0] as FormCondition, answers)
}

/**
 * What is shown of a flat list. A rule that holds jumps from its element to another; what lies between is hidden, its
 * rules unheard. After a jump backwards everything stays hidden until a rule leads on again.
 */
export function visibleFormElements(elements: readonly FormElement[], answers: AnswerMap): FormElement[] {
  const places = new Map<string | undefined, number>()
  elements.forEach(({ key }, index) => places.has(key) || places.set(key, index))
  const placeOf = ({ to }: FormRule) => (to === 'end' ? elements.length : places.get(to))

  let target: number | undefined
  return elements.filter((element, index) => {
    if (target !== undefined && target > index) return false
    const isVisible = target === undefined || target === index
    if (isVisible) target = undefined
    const rule = element.logic?.find((one) => evaluateFormLogic(one, answers))
    if (rule) target = placeOf(rule)
    return isVisible
  })
}

/** The questions to show for the answers given so far. Those with the same key show together. */
export function formElementsOf(template: FormTemplate | undefined, answers: AnswerMap = {}): FormElement[] {
  const elements = flattenFormElements(template?.form ?? [])
  const shown = new Set(visibleFormElements(elements, answers).map(({ key }) => key))
  return elements.filter(({ key }) => shown.has(key))
}
