import type { Component } from 'vue'
import DescriptionFields from './DescriptionFields.vue'
import FamilyFields from './FamilyFields.vue'
import MovingFields from './MovingFields.vue'
import PersonalMatterFields from './PersonalMatterFields.vue'
import PublicDutyFields from './PublicDutyFields.vue'

const described = [
  ...['birth', 'breastfeeding', 'business_trip', 'company_absence', 'compensation_bank_holiday'],
  ...['custom_trip_leave', 'force_majeure_leave', 'local_bank_holiday', 'medical_functional_rehabilitation'],
  ...['medical_specialist', 'others', 'primary_care', 'strike', 'test', 'training', 'unavailability'],
  ...['union', 'unpaid_leave'],
]

const fields = new Map<string, Component>([
  ...described.map((code): [string, Component] => [code, DescriptionFields]),
  ['family_death', FamilyFields],
  ['family_surgery', FamilyFields],
  ['family_accident', FamilyFields],
  ['family_admission', FamilyFields],
  ['moving_from_home', MovingFields],
  ['personal_matter', PersonalMatterFields],
  ['public_duty', PublicDutyFields],
])

/** What else a type of absence asks for; nothing for a wedding and for types that the app does not know. */
export const includeFn = (code: string | undefined): Component | undefined => fields.get(code ?? '')
