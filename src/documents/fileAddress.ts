import { httpEndpointNativeFileDownload } from '@/core/backendAddress'
import { addToAddress, type QueryParams } from '@/core/http'
import { persistentStorage } from '@/core/persistentStorage'
import { deviceOffsetInHours, guessedTimeZone } from '@/core/timeZone'
import type { DocumentEntry } from '@/core/types'

/** Where the backend keeps a document of a record. Names come from people, so each is one segment of the path. */
export function fileAddress(
  entity: string,
  { holder_id, type, name }: Pick<DocumentEntry, 'holder_id' | 'type' | 'name'>,
  params: QueryParams = {},
): string {
  const path = ['files', entity, holder_id ?? '', type, name].map(encodeURIComponent).join('/')
  return addToAddress(`${httpEndpointNativeFileDownload()}/${path}`, {
    ...params,
    companies_id: params.companies_id ?? persistentStorage.get('companyID'),
    origin: 'mobile',
    timezone: guessedTimeZone(),
    offset: deviceOffsetInHours(),
  })
}
