import { provinces } from '@/core/codeTables'
import type { CodeRow } from '@/core/types'

/** The first two digits of a postal code are those of its province. */
export const provinceOf = (zipCode: string | undefined): CodeRow | undefined =>
  provinces.find(({ code }) => code === zipCode?.slice(0, 2))
