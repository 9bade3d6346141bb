import { Capacitor } from '@capacitor/core'
import { Filesystem } from '@capacitor/filesystem'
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
  /** Drops the files of the pictures taken so far, once nobody needs them any more. */
  cleanUp(): Promise<void>
}

let taken: string[] = []

function keep(address: string): string {
  taken.push(address)
  return address
}

async function dropTaken(drop: (address: string) => unknown): Promise<void> {
  const addresses = taken
  taken = []
  await Promise.all(addresses.map(drop))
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
      return path && keep(path)
    } catch (error) {
      // Both phones tell of a closed camera as of a failure, and only the words differ.
      if (/cancel/i.test(String((error as Error).message))) return undefined
      throw error
    }
  },
  cleanUp: () => dropTaken((path) => Filesystem.deleteFile({ path })),
}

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
    return file && keep(URL.createObjectURL(file))
  },
  cleanUp: () => dropTaken((address) => URL.revokeObjectURL(address)),
}

export const camera = scriptedOr<Camera>('camera', Capacitor.isNativePlatform() ? phoneCamera : browserCamera)
