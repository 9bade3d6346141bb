import { httpEndpointNativeFileDownload } from '@/core/backendAddress'
import { textOf, type QueryParams } from '@/core/http'
import { persistentStorage } from '@/core/persistentStorage'
import { deviceOffsetInHours, guessedTimeZone } from '@/core/timeZone'
import type { DocumentEntry } from '@/core/types'

/** Ordinary texts stay readable ("Europe/Madrid"); only what would end a name or a value early is taken out. */
const escaped = (text: string) => encodeURI(text).replace(/[?#&+]/g, encodeURIComponent)

/** Names come from people, so each is one segment of the path and leads nowhere else. */
function segment(text: string): string {
  if (/^\.{1,2}$/.test(text)) throw new Error(`"${text}" names no file`)
  return escaped(text).replaceAll('/', '%2F')
}

/** Where the backend keeps a document of a record. */
export function fileAddress(
  entity: string,
  { holder_id, type, name }: Pick<DocumentEntry, 'holder_id' | 'type' | 'name'>,
  params: QueryParams = {},
): string {
  const path = ['files', entity, holder_id ?? '', type, name].map(segment).join('/')
  const query = Object.entries({
    ...params,
    companies_id: params.companies_id ?? persistentStorage.get('companyID'),
    origin: 'mobile',
    timezone: guessedTimeZone(),
    offset: deviceOffsetInHours(),
  })
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${escaped(textOf(value))}`)
  return `${httpEndpointNativeFileDownload()}/${path}?${query.join('&')}`
}
