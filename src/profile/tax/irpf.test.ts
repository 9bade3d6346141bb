/*
 * Checks that the tax answers survive the way from record to form and back, that switching options
 * keeps the family group exclusive, and that problems come in a fixed order.
 */
import { expect, test } from 'vitest'
import { answersFrom, irpfFrom, switchOption, taxGroups, type Irpf } from './irpf'
import { taxProblems } from './taxChecks'

/**
 * Taken by position, so a new order of the family options would change what these tests switch.
 */
const [single, married] = taxGroups[0].options
const date = new Date(2025, 2, 1)

test.each<Irpf>([
  { family_situation: { married_less_than_situation: true, partner_nif: '12345678Z' } },
  {
    family_situation: { other_situation: true },
    mobility_situation: { mobility_situation: true, date },
    performance_situation: { performance_situation: true },
    pension_situation: { foods_pension_situation: true, foods_pension_amount: 2400 },
    mortgage_situation: { mortgage_situation: true },
  },
])('what is stored comes back from the form as it was', (irpf) => {
  expect(irpfFrom(answersFrom(irpf))).toEqual(irpf)
  expect(taxProblems(answersFrom(irpf))).toEqual([])
})

test('of the family situations one holds at most, and what is off takes its details along', () => {
  const answers = answersFrom({
    family_situation: { married_less_than_situation: true, partner_nif: '12345678Z' },
  })
  // The other family options go off first. The spouse's number may remain in the answers, but
  // `irpfFrom` writes a detail only beside an option that is on.
  switchOption(answers, single, true)
  expect(irpfFrom(answers)).toEqual({ family_situation: { single_situation: true } })
  switchOption(answers, single, false)
  expect(irpfFrom(answers)).toEqual({})
})

test('all that is wrong is known, the most important first', () => {
  const answers = answersFrom({ performance_situation: {} })
  // An empty performance group already counts as a yes, unlike the other groups, which need their
  // flag set.
  expect(answers.performance_situation).toBe(true)
  Object.assign(answers, {
    mobility_situation: true,
    legal_pension_situation: true,
    foods_pension_situation: true,
    foods_pension_amount: -3,
  })
  const messages = () => taxProblems(answers).map(({ message }) => message.split('.').at(-1))
  const others = ['required_move_date', 'invalid_legal_pension', 'invalid_food_pension']
  expect(messages()).toEqual(['required_family_situation', ...others])
  switchOption(answers, married, true)
  // A family situation now holds, so its problem gives way to that of the spouse's number, still
  // empty. The pension amounts 0 and -3 both fail, as they must be above zero.
  expect(messages()).toEqual(['invalid_spouse_nif', ...others])
})
