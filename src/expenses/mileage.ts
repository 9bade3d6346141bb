import { DEFAULT_AMOUNT_PER_KM } from '@/core/policies'
import type { RequestData } from '@/core/types'
import { inCents } from './money'

/**
 * Money for the kilometres driven; without kilometres nothing is claimed. The rate is stored even then. Whose rate it
 * is differs from screen to screen.
 */
export function applyMileageRate(
  data: Pick<RequestData, 'mileage' | 'amount_per_km' | 'amount'>,
  rate = DEFAULT_AMOUNT_PER_KM,
): void {
  data.amount_per_km = rate
  data.amount = data.mileage ? inCents(data.mileage * rate) : null
}

/** By the policy of whoever drove, in its currency; without one, a rate that the request has already is kept. */
export function applyMileagePolicy(
  data: Pick<RequestData, 'mileage' | 'amount_per_km' | 'amount' | 'currency'>,
  policy: { amount?: number; coin_code?: string } | undefined,
  companyCoin?: string,
): void {
  applyMileageRate(data, policy?.amount ?? (data.amount_per_km || undefined))
  if (data.mileage) data.currency = policy?.coin_code || companyCoin || 'EUR'
}
