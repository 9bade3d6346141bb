import { reactive } from 'vue'

/** Which fields of a form the user has left: only these tell him what is wrong. */
export function useTouchedFields<Field extends string>() {
  const touched = reactive(new Set<string>())
  return {
    isTouched: (field: Field) => touched.has(field),
    touch: (field: Field) => void touched.add(field),
    /** For a field's `custom-ul-class`. */
    classOf: (field: Field) => (touched.has(field) ? 'filled' : undefined),
  }
}
