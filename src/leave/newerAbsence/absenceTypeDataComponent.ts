import { defineAsyncComponent, type Component } from 'vue'
import { describedTypes, familyTypes } from '../describedTypes'
import Description from './Description.vue'
import FamilyCommon from './FamilyCommon.vue'

/** Types that share their fields with others. */
const shared = new Map<string, Component>([
  ...describedTypes.map((code): [string, Component] => [code, Description]),
  ...familyTypes.map((code): [string, Component] => [code, FamilyCommon]),
])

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
  return shared.get(code) ?? forms.get(formNameOf(code))
}
