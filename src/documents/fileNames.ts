import { removeDiacritics } from '@/core/text'

export interface NameParts {
  /** Gives the extension. */
  fileName: string
  /** What the type of document is called. */
  label?: string
  date?: Date | string | null
  /** Tells files of one type and day apart. */
  extra?: number | string
  /** Whose file it is; undefined where the name says nothing about that. */
  owner?: string
  /** In place of the date; newer views only. */
  prefix?: string
}

const blanksFilled = (text: string) => text.replaceAll(' ', '_')
const plain = (text: number | string) => blanksFilled(removeDiacritics(String(text)))
const dayOf = (date: NameParts['date']) => {
  const day = date ? new Date(date) : undefined
  return day && !Number.isNaN(day.getTime()) ? day : undefined
}

const ending = ({ fileName, label = '', extra }: NameParts) =>
  `_${plain(label)}${extra ? `_${plain(extra)}` : ''}.${fileName.split('.').pop()}`

/** How the classic screens name what they upload: by the day on the phone's calendar. */
export function classicFileName(parts: NameParts): string {
  const day = dayOf(parts.date)
  const start = day ? [day.getFullYear(), day.getMonth() + 1, day.getDate()].join('_') : ''
  const owner = parts.owner === undefined ? '' : `_${blanksFilled(parts.owner)}`
  return (start + owner + ending(parts)).replaceAll('/', '_')
}

/** How the newer views do: by the day in UTC, which in the morning or the evening is another one. */
export function newerFileName(parts: NameParts): string {
  const day = parts.prefix ? undefined : dayOf(parts.date)
  const start = day ? [day.getUTCFullYear(), day.getUTCMonth() + 1, day.getUTCDate()].join('_') : parts.prefix
  const name = (start ? `${start}_` : '') + (parts.owner ?? '') + ending(parts)
  return name.replace(/[\s/]/g, '_').replaceAll('|', '')
}
