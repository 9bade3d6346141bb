import { reactive, watch } from 'vue'
import type { DocumentAnnotation, Request } from '@/core/types'
import { putAside, takeWritten } from '@/held/unsent'
import { annotationsOf } from './signatureRules'

/**
 * What the signer writes into the documents. It enters the record only when he signs: others may sign or change the same
 * documents meanwhile, and their list travels as a whole.
 */
export function customAnnotationsOf(request: () => Request | undefined) {
  /** By its place among the fields, for several may have the same name. */
  const typed = reactive<Record<number, string>>({})
  const purpose = () => `fields of ${request()?._id ?? ''}`

  watch(
    () => request()?._id,
    (id) => {
      const written = id ? takeWritten(purpose()) : undefined
      if (!written) return
      Object.assign(typed, written)
      // Whoever only looks in and leaves again finds it there the next time, too.
      putAside(purpose(), typed)
    },
    { immediate: true },
  )

  return {
    /** The fields as they show. */
    fields: (): DocumentAnnotation[] =>
      annotationsOf(request()).map((field, index) => ({ ...field, value: typed[index] ?? field.value })),
    type(index: number, value: string): void {
      typed[index] = value
      putAside(purpose(), typed)
    },
    writeInto(record: Request): void {
      annotationsOf(record).forEach((field, index) => {
        if (typed[index] !== undefined) field.value = typed[index]
      })
    },
    /** They are stored. */
    forget: () => void takeWritten(purpose()),
  }
}
