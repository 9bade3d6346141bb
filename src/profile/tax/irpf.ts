import { carryEdits, isSame } from '@/held/carryEdits'

/**
 * What the employee tells about himself for the income tax withheld from his pay: each situation that holds, and the
 * details of some. All have the names of the stored fields.
 */
export interface Answers {
  single_situation?: boolean
  married_less_than_situation?: boolean
  /** The identity number of the spouse. */
  partner_nif?: string
  other_situation?: boolean
  mobility_situation?: boolean
  /** The day of the move. */
  date?: Date | string | null
  performance_situation?: boolean
  legal_pension_situation?: boolean
  legal_pension_amount?: number
  foods_pension_situation?: boolean
  foods_pension_amount?: number
  mortgage_situation?: boolean
}
type Situation = Extract<keyof Answers, `${string}_situation`>

/** As the employee's record keeps it, by the groups of the questions. */
export type Irpf = Partial<
  Record<`${'family' | 'mobility' | 'performance' | 'pension' | 'mortgage'}_situation`, Answers>
>

/** What else has to be told about a situation. */
export interface Detail {
  field: Exclude<keyof Answers, Situation>
  label: string
}

export interface TaxOption {
  field: Situation
  text: string
  detail?: Detail
}

export interface TaxGroup {
  field: keyof Irpf
  title: string
  /** At most one of its options holds. */
  isSingle?: true
  options: readonly TaxOption[]
}

/** The questions in their order, with the keys of their texts. */
export const taxGroups: readonly TaxGroup[] = [
  {
    field: 'family_situation',
    title: 'family-situation',
    isSingle: true,
    options: [
      { field: 'single_situation', text: 'family-situation-single' },
      {
        field: 'married_less_than_situation',
        text: 'family-situation-married',
        detail: { field: 'partner_nif', label: 'spouse-id' },
      },
      { field: 'other_situation', text: 'family-situation-disctinct-previous' },
    ],
  },
  {
    field: 'mobility_situation',
    title: 'geographic-mobility',
    options: [
      {
        field: 'mobility_situation',
        text: 'unemployment-moving-from-home',
        detail: { field: 'date', label: 'date' },
      },
    ],
  },
  {
    field: 'performance_situation',
    title: 'performance',
    options: [{ field: 'performance_situation', text: 'performance-option' }],
  },
  {
    field: 'pension_situation',
    title: 'pension',
    options: [
      {
        field: 'legal_pension_situation',
        text: 'compensatory-pension',
        detail: { field: 'legal_pension_amount', label: 'amount' },
      },
      {
        field: 'foods_pension_situation',
        text: 'food-pension-amount',
        detail: { field: 'foods_pension_amount', label: 'amount' },
      },
    ],
  },
  {
    field: 'mortgage_situation',
    title: 'mortgage',
    options: [{ field: 'mortgage_situation', text: 'mortgage-restrictions-fill' }],
  },
]

/** The question to which a field belongs; a missing answer is always missing to the first. */
export const groupOf = (field?: keyof Answers): TaxGroup =>
  taxGroups.find(({ options }) =>
    options.some((option) => option.field === field || option.detail?.field === field),
  ) ?? taxGroups[0]

/** Switches an option; in some groups the others go off then. */
export function switchOption(answers: Answers, { field }: TaxOption, isOn: boolean): void {
  const group = groupOf(field)
  if (group.isSingle && isOn) for (const option of group.options) answers[option.field] = false
  answers[field] = isOn
}

/** The form as the record fills it. */
export function answersFrom(irpf: Irpf | undefined): Answers {
  const answers: Answers = { partner_nif: '', legal_pension_amount: 0, foods_pension_amount: 0 }
  for (const { field: group, options } of taxGroups) {
    const stored = irpf?.[group]
    for (const option of options) {
      // This one counts by being there.
      if (!stored || !(stored[option.field] || group === 'performance_situation')) continue
      switchOption(answers, option, true)
      const { detail } = option
      if (detail && stored[detail.field] !== undefined)
        Object.assign(answers, { [detail.field]: stored[detail.field] })
    }
  }
  if (!answers.married_less_than_situation) answers.partner_nif = ''
  return answers
}

/**
 * Puts what was changed in the form, between `from` and `to`, into other answers: option by option, so that of the family
 * situations still one holds.
 */
export function withEdits(from: Answers, to: Answers, onto: Answers): Answers {
  const edited = { ...onto }
  for (const option of taxGroups.flatMap(({ options }) => options)) {
    const { field, detail } = option
    const isEdited =
      Boolean(from[field]) !== Boolean(to[field]) ||
      (to[field] && detail && !isSame(from[detail.field], to[detail.field]))
    if (!isEdited) continue
    switchOption(edited, option, Boolean(to[field]))
    if (detail) Object.assign(edited, { [detail.field]: to[detail.field] })
  }
  return edited
}

/** The record of the form: what is off is left out, with its whole group where nothing of it is on. */
export function irpfFrom(answers: Answers): Irpf {
  const irpf: Irpf = {}
  for (const { field: group, options } of taxGroups)
    for (const { field, detail } of options) {
      if (!answers[field]) continue
      irpf[group] = {
        ...irpf[group],
        [field]: true,
        ...(detail && { [detail.field]: answers[detail.field] }),
      }
    }
  return irpf
}

/** What was changed in the form, in a record that the company and other phones change too. */
export function carryAnswers(from: Answers, to: Answers, irpf: Irpf): void {
  const stored = answersFrom(irpf)
  carryEdits(irpfFrom(stored), irpfFrom(withEdits(from, to, stored)), irpf)
}
