import type { AnswerMap, FormElement } from './formTypes'

const isAbsent = (answer: unknown) => answer === undefined || answer === null
const isBlank = (answer: unknown) => isAbsent(answer) || (typeof answer === 'string' && !answer.trim())
const isRequired = ({ options }: FormElement) => Boolean(options?.required)
const isNumeric = (answer: unknown) => !isBlank(answer) && !Number.isNaN(Number(answer))

function isWithin(answer: unknown, { options }: FormElement, lowest: number): boolean {
  const number = Number(answer)
  return number >= (options?.min ?? lowest) && number <= (options?.max ?? Infinity)
}

/** Of a rating, which is invalid until it is given, whether or not it has to be. */
export const checkNumberRange = (answer: unknown, element: FormElement): boolean =>
  isNumeric(answer) && isWithin(answer, element, 0)

type Validator = (answer: unknown, element: FormElement) => boolean

const text: Validator = (answer, element) => !isRequired(element) || !isBlank(answer)
const moment: Validator = (answer, element) => !isRequired(element) || !isAbsent(answer)
const hasTick = (answer: unknown) => Object.values(answer ?? {}).includes(true)

export const formAnswerValidators: Record<string, Validator> = {
  input: text,
  textarea: text,
  radio: text,
  number: (answer, element) =>
    isRequired(element) || answer
      ? isNumeric(answer) && isWithin(answer, element, -Infinity)
      : // Left empty, or 0.
        true,
  rate: checkNumberRange,
  grade: checkNumberRange,
  checkbox: hasTick,
  date: moment,
  time: moment,
  select: (answer, element) =>
    element.options?.multiple
      ? !isRequired(element) || (Array.isArray(answer) && answer.length > 0)
      : text(answer, element),
  switch: (answer) => !isAbsent(answer),
  'rich-text': () => true,
}

const answerOf = ({ key = '' }: FormElement, answers: AnswerMap) => answers[key]

/** A kind of question that this app does not know cannot hold anybody up. */
export const validateFormAnswer = (element: FormElement, answers: AnswerMap): boolean =>
  formAnswerValidators[element.type ?? '']?.(answerOf(element, answers), element) ?? true

export function isFilled(element: FormElement, answers: AnswerMap): boolean {
  const answer = answerOf(element, answers)
  return element.type === 'checkbox' ? hasTick(answer) : Boolean(answer)
}
