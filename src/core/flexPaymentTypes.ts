/** Something that an employee can take instead of a part of the salary. */
export interface FlexPaymentProduct {
  _id: string
  /** Its kind, which requests and incidences keep as their subtype. */
  code: string
  name: string
  min_amount?: number
  max_amount?: number
  /** Every cycle begins on this day of the month, counted in periods from this month on. */
  startDate?: Date
  /** The months of a cycle. */
  period?: number
  /** Days of notice before the next start. */
  blackout_day?: number
  /** The first request for it takes effect at once. */
  instant_application?: boolean
  provider_code?: string
}

export interface Kindergarten {
  code: string
  name: string
}

export interface FlexPaymentProvider {
  code: string
  kindergarten?: Kindergarten[]
}

/** One child of a nursery check. */
export interface FlexPaymentHolder {
  /** Of the relative in the employee's record. */
  _id?: string
  amount?: number | null
  kindergarten_code?: string
}

/** What an employee has in force, or will have; the backend keeps it. */
export interface FlexPaymentIncidence {
  type: string
  /** The code of the product. */
  subtype: string
  /** The id of the product. */
  subtype_id: string
  start?: Date
  end?: Date | null
  amount?: number
  holders?: FlexPaymentHolder[]
}
