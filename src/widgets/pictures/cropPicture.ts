import { readFile } from '@/platform/files'
import { openModal } from '../modals/modals'

export interface CropOptions {
  /** In pixels; also settles the shape. Without it any part of the picture may be kept, in its own size. */
  size?: { width: number; height: number }
  /** Of the JPEG file, from 0 to 100. */
  quality: number
}

/**
 * Lets the user keep a part of a picture. Gives the address of the new one, for `readFile` and for an image; nothing
 * when he leaves without saving.
 */
export async function cropPicture(address: string, options: CropOptions): Promise<string | undefined> {
  // Held by the page itself: of a picture from elsewhere, the web view gives no part away.
  const source = URL.createObjectURL(await readFile(address))
  let cropped: Blob | undefined
  try {
    const { closed } = await openModal(() => import('./PictureCropper.vue'), {
      ...options,
      source,
      onCropped: (picture: Blob) => (cropped = picture),
    })
    await closed
  } finally {
    URL.revokeObjectURL(source)
  }
  return cropped && URL.createObjectURL(cropped)
}
