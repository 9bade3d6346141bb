import { computed } from 'vue'
import './fields.css'

/** What the labelled fields have in common. */
export interface FieldProps {
  label?: string
  placeholder?: string
  /** What is wrong with the value; shown once `customUlClass` says "filled", that is after the user left the field. */
  validations?: string | boolean
  customUlClass?: string
  /** "input-filled" and "input-error" change the look of the field. */
  customInputClasses?: string | (string | Record<string, unknown>)[]
  /** A row of a list; else the field stands by itself. */
  isItem?: boolean
}

/** Our properties in the words of Ionic's fields, which tie the error text to the input. */
export const fieldAttributes = (props: FieldProps, { alwaysShowsError = false } = {}) =>
  computed(() => ({
    class: [
      'labelled-field',
      props.customInputClasses,
      {
        'field-item': props.isItem,
        'ion-invalid': props.validations,
        'ion-touched': alwaysShowsError || props.customUlClass?.split(' ').includes('filled'),
      },
    ],
    label: props.label || undefined,
    placeholder: props.placeholder,
    errorText: typeof props.validations === 'string' ? props.validations : undefined,
  }))
