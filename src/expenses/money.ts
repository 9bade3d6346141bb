/** Rounded to cents as a payslip writes them: from the exact value that the number holds, so 0.855 gives 0.85. */
export const inCents = (amount: number): number => Number(amount.toFixed(2))

/** An emptied field holds "not a number" or nothing; zero is a number like any other. */
export const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value)
