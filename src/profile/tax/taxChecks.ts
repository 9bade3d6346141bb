import { isValidSpanishId } from '@/core/spanishIds'
import type { Answers, Detail } from './irpf'

interface Problem {
  /** The field that is wrong; none where an option is missing. */
  field?: Detail['field']
  /** Key of what the user is told. */
  message: string
}

const isNoAmount = (amount: number | string | undefined) => !(Number(amount) > 0)

/** All that keeps the form from being stored, the most important first. */
export function taxProblems(answers: Answers): Problem[] {
  const { single_situation, married_less_than_situation, other_situation } = answers
  const problems: [isWrong: boolean | undefined, message: string, field?: Detail['field']][] = [
    [!single_situation && !married_less_than_situation && !other_situation, 'required_family_situation'],
    [
      married_less_than_situation && !isValidSpanishId(answers.partner_nif),
      'invalid_spouse_nif',
      'partner_nif',
    ],
    [answers.mobility_situation && !answers.date, 'required_move_date', 'date'],
    [
      answers.legal_pension_situation && isNoAmount(answers.legal_pension_amount),
      'invalid_legal_pension',
      'legal_pension_amount',
    ],
    [
      answers.foods_pension_situation && isNoAmount(answers.foods_pension_amount),
      'invalid_food_pension',
      'foods_pension_amount',
    ],
  ]
  return problems
    .filter(([isWrong]) => isWrong)
    .map(([, message, field]) => ({ field, message: `profile.legal.validations.${message}` }))
}
