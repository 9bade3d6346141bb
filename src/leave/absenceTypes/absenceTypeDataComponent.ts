import { defineAsyncComponent, type Component } from 'vue'
import FamilyCommon from './FamilyCommon.vue'

const familyTypes = new Set(['family_death', 'family_surgery', 'family_accident', 'family_admission'])

/** "moving_from_home" has its fields in "MovingFromHome.vue". */
const formNameOf = (code: string) =>
  code
    .split('_')
    .map((piece) => piece.charAt(0).toUpperCase() + piece.slice(1))
    .join('')

/** One component for each form; a component made anew at each look-up would be loaded and built anew too. */
const forms = new Map(
  Object.entries(import.meta.glob<{ default: Component }>('./*.vue')).map(([file, load]) => [
    file.replace(/^.*\/|\.vue$/g, ''),
    defineAsyncComponent(load),
  ]),
)

/** The fields that only this type of absence has, for the newer views; nothing for a type without any. */
export function absenceTypeDataComponent(code: string | undefined): Component | undefined {
  if (!code) return undefined
  return familyTypes.has(code) ? FamilyCommon : forms.get(formNameOf(code))
}
