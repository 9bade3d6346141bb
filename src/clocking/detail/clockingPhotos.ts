import { onScopeDispose, shallowRef } from 'vue'
import { DocumentCacheService } from '@/documents/DocumentCacheService'
import { t } from '@/l10n/translator'
import { showPhoto } from '@/platform/photoViewer'
import { webView } from '@/platform/webView'
import type { ClockingRequest } from '../ClockingRequest'
import { findClockingPicture } from './findClockingPicture'

const cache = new DocumentCacheService('requests')

/** The photos that a kiosk took, each with its address once it is on the phone. */
export function clockingPhotos(clocking: ClockingRequest) {
  const documents = clocking.documents?.filter(({ type }) => type !== 'ots') ?? []
  const addresses = shallowRef<Partial<Record<'start' | 'stop', string>>>({})
  let isGone = false
  onScopeDispose(() => (isGone = true))

  async function load(end: 'start' | 'stop'): Promise<void> {
    const photo = findClockingPicture(end, clocking, documents)
    if (!photo) return
    try {
      const path = await cache.getDocument({ ...photo, holder_id: clocking._id })
      if (!isGone) addresses.value = { ...addresses.value, [end]: webView.toLocalAddress(path) }
    } catch {
      console.log('A photo of the clocking could not be fetched')
    }
  }
  void load('start')
  void load('stop')

  return {
    hasDocuments: documents.length > 0,
    addresses,
    showFullImage: (address: string) =>
      showPhoto(address, t('common.close')).catch(() => console.log('The photo could not be shown')),
  }
}
