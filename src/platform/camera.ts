import { Capacitor } from '@capacitor/core'
import { Filesystem } from '@capacitor/filesystem'
import { fileStore } from './files'
import { scriptedOr } from './scriptedPhone'

export interface PictureOptions {
  source: 'camera' | 'library'
  /** Of the JPEG file, from 0 to 100. */
  quality: number
  direction: 'rear' | 'front'
}

/** How the next picture is taken. One record for the whole app: whoever asks for a picture sets its `source` first. */
export const camera_options: PictureOptions = { source: 'camera', quality: 50, direction: 'rear' }

export interface Camera {
  /**
   * Where the new picture lies, for `readFile` and `webView.toLocalAddress`; nothing when the user takes none. Fails
   * when the app may not use the camera.
   */
  takePicture(options?: PictureOptions): Promise<string | undefined>
  /** Drops the file of a picture that nobody needs any more; without one, of all that were ever taken. */
  cleanUp(address?: string): Promise<void>
}

/** On the phone all lie here, so that those of an earlier run are found, too. */
const folder = 'taken_pictures'

async function moveToFolder(path: string): Promise<string> {
  // A picture that cannot be moved is still worth sending.
  const moved = await fileStore?.copy(path, `${folder}/${Date.now()}.jpg`).catch(() => undefined)
  if (!moved) return path
  await Filesystem.deleteFile({ path }).catch(() => console.log('The camera keeps its own file'))
  return moved
}

const phoneCamera: Camera = {
  async takePicture({ source, quality, direction } = camera_options) {
    const { Camera, CameraDirection, CameraResultType, CameraSource } = await import('@capacitor/camera')
    try {
      const { path } = await Camera.getPhoto({
        source: source === 'camera' ? CameraSource.Camera : CameraSource.Photos,
        direction: direction === 'rear' ? CameraDirection.Rear : CameraDirection.Front,
        quality,
        resultType: CameraResultType.Uri,
        correctOrientation: true,
      })
      return path && (await moveToFolder(path))
    } catch (error) {
      // Both phones tell of a closed camera as of a failure, and only the words differ.
      if (/cancel/i.test(String((error as Error).message))) return undefined
      throw error
    }
  },
  async cleanUp(address) {
    // A part that was cut out is held by the page itself.
    if (address?.startsWith('blob:')) URL.revokeObjectURL(address)
    else if (address) await Filesystem.deleteFile({ path: address }).catch(() => {})
    else await fileStore?.removeFolder(folder).catch(() => console.log('There are no pictures to delete'))
  },
}

let taken: string[] = []

/** A browser offers its file chooser, which on a phone can also take a picture. */
const browserCamera: Camera = {
  async takePicture({ source, direction } = camera_options) {
    const chooser = document.createElement('input')
    chooser.type = 'file'
    chooser.accept = 'image/*'
    if (source === 'camera') chooser.capture = direction === 'rear' ? 'environment' : 'user'
    const file = await new Promise<File | undefined>((resolve) => {
      chooser.onchange = () => resolve(chooser.files?.[0])
      chooser.oncancel = () => resolve(undefined)
      chooser.click()
    })
    if (!file) return undefined
    const address = URL.createObjectURL(file)
    taken.push(address)
    return address
  },
  async cleanUp(address) {
    for (const one of address ? [address] : taken) URL.revokeObjectURL(one)
    taken = taken.filter((one) => address && one !== address)
  },
}

export const camera = scriptedOr<Camera>('camera', Capacitor.isNativePlatform() ? phoneCamera : browserCamera)
