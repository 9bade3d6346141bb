import dayjs from 'dayjs'
import { appStore } from './appStore'
import { calendarDay } from './dates'
import { findBy } from './lookup'
import type { DocumentEntry, FileType } from './types'

/** The lists of file types in the store, by the name under which a documents list asks for one. */
export type FileTypeList = {
  [Name in keyof typeof appStore.state]: (typeof appStore.state)[Name] extends FileType[] ? Name : never
}[keyof typeof appStore.state]

type Named = Pick<DocumentEntry, 'type' | 'name' | 'subject' | 'sufix'>

/** A document of a type that the list lacks still shows, by its own title or its file's name. */
export function documentName(listName: FileTypeList | undefined, document: Named): string {
  const label = listName && findBy(appStore.state[listName], 'type', document.type)?.label
  const title = document.subject || document.sufix
  return [title, label].filter(Boolean).join(' - ') || document.name
}

export const documentTypeInUploadTypes = (
  listName: FileTypeList | undefined,
  { type }: Pick<DocumentEntry, 'type'>,
): boolean => Boolean(listName && findBy(appStore.state[listName], 'type', type))

/** How documents of a type are shown where the label and the day do not say it best, as with payslips. */
export interface TypeDisplay {
  /** The address of a picture. */
  img?: string
  name(signed?: boolean): string
  /** What of the date belongs to the name, such as "MMMM YYYY". */
  dateFormat?(signed?: boolean): string | undefined
}

function dateText({ date }: Pick<DocumentEntry, 'date'>, format: string | undefined): string {
  const day = calendarDay(date)
  return day && format ? dayjs(day).format(format) : ''
}

/** What a list says of a document. */
export function documentTexts(
  document: DocumentEntry,
  fileTypes: FileTypeList | undefined,
  displays?: Record<string, TypeDisplay | undefined>,
): { name: string; date: string } {
  const display = displays?.[document.type]
  if (!display) {
    return { name: documentName(fileTypes, document), date: dateText(document, 'DD/MM/YYYY') }
  }
  return {
    name: display.name(document.signed),
    date: dateText(document, display.dateFormat?.(document.signed)),
  }
}
