import type { Component } from 'vue'
import { describedTypes, familyTypes } from '../describedTypes'
import DescriptionFields from './DescriptionFields.vue'
import FamilyFields from './FamilyFields.vue'
import MovingFields from './MovingFields.vue'
import PersonalMatterFields from './PersonalMatterFields.vue'
import PublicDutyFields from './PublicDutyFields.vue'

const fields = new Map<string, Component>([
  ...describedTypes.map((code): [string, Component] => [code, DescriptionFields]),
  ...familyTypes.map((code): [string, Component] => [code, FamilyFields]),
  ['moving_from_home', MovingFields],
  ['personal_matter', PersonalMatterFields],
  ['public_duty', PublicDutyFields],
])

/** What else a type of absence asks for; nothing for a wedding and for types that the app does not know. */
export const includeFn = (code: string | undefined): Component | undefined => fields.get(code ?? '')
