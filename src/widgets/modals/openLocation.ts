/*
 * Shows an action sheet with a single choice and hands the coordinates to the maps only once that
 * choice is made; off Android and iOS it returns without asking.
 */
import { mapOutline } from 'ionicons/icons'
import type { Point } from '@/core/types'
import { t } from '@/l10n/translator'
import { showActionSheet } from '@/platform/actionSheet'
import { isAndroid, isIOS } from '@/platform/device'
import { openMaps } from '@/platform/maps'

/** Offers to look at a position in the phone's own maps. */
export async function openLocation(position: Point): Promise<void> {
  if (!isAndroid() && !isIOS()) return
  const chosen = await showActionSheet({
    title: t('actions.view'),
    buttons: [{ text: t('actions.open_maps'), icon: isAndroid() ? mapOutline : undefined }],
    cancel: t('actions.cancel'),
  })
  // The one button answers with 1; any other answer opens nothing.
  if (chosen === 1) openMaps(position.lat, position.lon)
}
