import { fieldOf } from '../lists/rows'
import './markedChoices.css'

/** What the choices of a question have in common, be it one answer or several. */
export interface ChoiceProps {
  options: readonly object[]
  /** Above the choices. */
  label?: string
  /** The fields of an option that hold its text and its key; with an empty `trackBy` the option itself is the key. */
  labelCode?: string
  trackBy?: string
  disabled?: boolean
  /** All in one row. */
  inline?: boolean
  /** "radio-small" and "checkbox-small" make low rows. */
  size?: string
  /** Lines between the rows. */
  border?: boolean
  /** After a test: marks what was right and what was not. */
  isShowingRightAnswers?: boolean
  /** By the question's key. */
  rightAnswers?: Record<string, unknown>
  elementKey?: string
}

export const choiceDefaults = { labelCode: 'label', trackBy: 'code', border: true } as const

export const keyOf = (option: object, trackBy?: string): unknown =>
  trackBy ? fieldOf(option, trackBy) : option

/** What is said of a marked row: colours alone tell not everybody. */
export const markTexts = { right: 'surveys.right-answer', wrong: 'surveys.wrong-answer' } as const

/** The class of a row; nothing is marked while the right answers are not known. */
export function markOf(
  { isShowingRightAnswers, rightAnswers }: ChoiceProps,
  isRight: boolean,
  isChosen: boolean,
): keyof typeof markTexts | undefined {
  if (!isShowingRightAnswers || !rightAnswers) return undefined
  if (isRight) return 'right'
  return isChosen ? 'wrong' : undefined
}

export const rowsClass = ({ inline, size, border }: ChoiceProps) => [
  'choices',
  { inline, small: size?.endsWith('-small'), lined: border },
]
