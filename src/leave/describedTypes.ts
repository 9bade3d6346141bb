/** The types of absence of which nothing but a description is asked, on the classic screens and in the newer views. */
export const describedTypes: readonly string[] = [
  ...['birth', 'breastfeeding', 'business_trip', 'company_absence', 'compensation_bank_holiday'],
  ...['custom_trip_leave', 'force_majeure_leave', 'local_bank_holiday', 'medical_functional_rehabilitation'],
  ...['medical_specialist', 'others', 'primary_care', 'strike', 'test', 'training', 'unavailability'],
  ...['union', 'unpaid_leave'],
]

/** Types of absence that ask for the relative whom they are about. */
export const familyTypes: readonly string[] = [
  'family_death',
  'family_surgery',
  'family_accident',
  'family_admission',
]
