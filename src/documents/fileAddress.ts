import { httpEndpointNativeFileDownload } from '@/core/backendAddress'
import { addToAddress, type QueryParams } from '@/core/http'
import { persistentStorage } from '@/core/persistentStorage'
import type { DocumentEntry } from '@/core/types'

/** Where the backend keeps a document of a record. Names come from people, so each is one segment of the path. */
export function fileAddress(entity: string, document: DocumentEntry, params: QueryParams = {}): string {
  const { holder_id, type, name } = document
  const path = ['files', entity, holder_id ?? '', type, name].map(encodeURIComponent).join('/')
  return addToAddress(`${httpEndpointNativeFileDownload()}/${path}`, {
    ...params,
    companies_id: persistentStorage.get('companyID'),
    origin: 'mobile',
  })
}
