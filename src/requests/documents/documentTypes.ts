import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import type { FileType } from '@/core/types'

/** As what a file is kept: the type is part of its address, the label part of its name. */
export type UploadType = Pick<FileType, 'type' | 'label'>

const attachment: UploadType = { type: 'attachments', label: 'Adjunto' }

/** The labels are those of the files that the backend holds already, whatever the user's language. */
const uploadTypes: Record<string, UploadType | undefined> = {
  sickness: { type: 'sickness_report', label: 'Parte de Baja' },
  absence: { type: 'absence_report', label: 'Justificante' },
  expense: { type: 'expense_report', label: 'Justificante gasto' },
  time_sheet: { type: 'time_sheet_report', label: 'Justificante horas' },
  signature: { type: 'generic_sign', label: 'Documento genérico firmado' },
  suggestion: attachment,
  question_and_answer: attachment,
  task: attachment,
}

/** What a picture becomes that is attached to a request or a task of this kind. */
export function uploadTypeOf(kind: string): UploadType {
  const type = uploadTypes[kind] ?? findBy(appStore.state.mastertables.file_types, 'group', kind)
  if (!type) throw new Error(`Nothing can be attached to a ${kind}`)
  return type
}
