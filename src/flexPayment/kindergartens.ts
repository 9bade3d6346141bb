import { findBy } from '@/core/lookup'
import type { FlexPaymentProduct, FlexPaymentProvider, Kindergarten } from '@/core/types'

/** The centres of the product's provider; those of the first one when it is not known. */
export function kindergartensOf(
  productId: string | undefined,
  products: readonly FlexPaymentProduct[] | undefined,
  providers: readonly FlexPaymentProvider[] | undefined,
): Kindergarten[] | undefined {
  if (!products) return undefined
  const product = findBy(products, '_id', productId)
  return (findBy(providers, 'code', product?.provider_code) ?? providers?.[0])?.kindergarten
}
