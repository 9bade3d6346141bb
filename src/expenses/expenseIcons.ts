const codesWithIcon = new Set([
  'representation_expense',
  'meal_expense',
  'parking_expense',
  'highway_expense',
  'travel_expense',
  'goods_expense',
  'mileage_expense',
  'allowance_expense',
  'taxi_expense',
  'fuel_expense',
  'displacement_expense',
  'accomodation_expense',
  'other_expense',
  'doctor_expense',
])

/** The picture of an expense category. */
export const getImgSrc = (code: string): string =>
  `/img/list-item-icons/${codesWithIcon.has(code) ? code : 'default_expense'}_icon.svg`
