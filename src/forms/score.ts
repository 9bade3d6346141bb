import type { AnswerMap, FormElement, FormMarking } from './formTypes'

function isRight(correct: unknown, answer: unknown): boolean {
  if (typeof correct === 'string') return correct === answer
  if (typeof correct !== 'object' || correct === null) return false
  const ticks = (answer ?? {}) as Record<string, unknown>
  return Object.entries(correct).every(([choice, isTicked]) => ticks[choice] == isTicked)
}

/** Points in tenths and the like add up without the machine's own fractions. */
const sum = (points: number[]) => Number(points.reduce((total, one) => total + one, 0).toFixed(6))

/** What a test was worth, and what it could have been. */
export function scoreOf(
  elements: readonly FormElement[],
  answers: AnswerMap,
  { correct_answers = {}, answers_points = {}, config }: FormMarking,
): { points: number; totalPoints: number } {
  const pointsOf = ({ key = '' }: FormElement) => answers_points[key] || config?.score_per_question || 0
  const right = elements.filter(({ key = '' }) => isRight(correct_answers[key], answers[key]))
  return { points: sum(right.map(pointsOf)), totalPoints: sum(elements.map(pointsOf)) }
}
