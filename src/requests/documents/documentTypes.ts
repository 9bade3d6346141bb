import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import { attachment, factsOf, type UploadType } from '../kinds'

/** What a picture becomes that is attached to a request or a task of this kind. */
export function uploadTypeOf(kind: string): UploadType {
  const type =
    factsOf(kind).pictures ??
    (kind === 'task' ? attachment : undefined) ??
    findBy(appStore.state.mastertables.file_types, 'group', kind)
  if (!type) throw new Error(`Nothing can be attached to a ${kind}`)
  return type
}
