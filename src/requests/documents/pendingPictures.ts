import { cameraOutline, imagesOutline } from 'ionicons/icons'
import { onScopeDispose, shallowReactive } from 'vue'
import { keepWritten, takeWritten } from '@/held/unsent'
import { t } from '@/l10n/translator'
import { showActionSheet } from '@/platform/actionSheet'
import { camera, camera_options } from '@/platform/camera'
import { readFile } from '@/platform/files'
import { webView } from '@/platform/webView'
import { showErrorToast } from '@/widgets/messages/toasts'

/** A picture that has been taken and not sent yet. */
export interface Picture {
  /** Where its file lies. */
  path: string
  /** How an image shows it. */
  address: string
  /** Part of the file's name since the first try to send it. */
  counter?: number
}

/** Takes or picks a picture, as the camera options say; nothing when the user takes none. */
export async function takePicture(): Promise<Picture | undefined> {
  try {
    const path = await camera.takePicture()
    return path ? { path, address: webView.toLocalAddress(path) } : undefined
  } catch (error) {
    console.error('No picture could be taken', error)
    showErrorToast()
    return undefined
  }
}

/** Whether the next picture comes from the camera or from the library; false when the user wants none. */
export async function chooseSource(): Promise<boolean> {
  const choice = await showActionSheet({
    title: t('actions.attach_picture'),
    buttons: [
      { text: t('actions.camera'), icon: cameraOutline },
      { text: t('actions.select_picture'), icon: imagesOutline },
    ],
    cancel: t('actions.cancel'),
  })
  if (choice) camera_options.source = choice === 1 ? 'camera' : 'library'
  return choice > 0
}

const isThere = ({ path }: Picture) =>
  readFile(path).then(
    () => true,
    () => false,
  )

/**
 * The pictures that a form gathers until they are sent. They outlive the end of the session, like what is typed: whoever
 * asks for the same purpose takes them back. Files that nobody needs any more leave the phone.
 */
export function pendingPictures(purpose: () => string) {
  const pictures = shallowReactive<Picture[]>([])
  /** The files of those that are kept for later. */
  const kept = new Set<string>()
  const key = () => `pictures ${purpose()}`

  const stopKeeping = keepWritten(key, () => {
    for (const { path } of pictures) kept.add(path)
    return pictures.length ? pictures : undefined
  })

  async function takeBack(): Promise<void> {
    for (const picture of (takeWritten(key()) as Picture[] | undefined) ?? []) {
      kept.delete(picture.path)
      // The phone may have dropped it, or its user has signed out.
      if (await isThere(picture)) pictures.push(picture)
    }
  }

  function drop(dropped: readonly Picture[]): void {
    for (const { path } of dropped) if (!kept.has(path)) void camera.cleanUp(path)
  }

  const clear = () => drop(pictures.splice(0))
  onScopeDispose(() => {
    stopKeeping()
    clear()
  })
  /** One question at a time, also for two quick taps. */
  let isAsking = false

  async function take(): Promise<Picture | undefined> {
    const picture = await takePicture()
    if (picture) pictures.push(picture)
    return picture
  }

  async function askAndTake(): Promise<Picture | undefined> {
    if (isAsking) return undefined
    isAsking = true
    try {
      return (await chooseSource()) ? await take() : undefined
    } finally {
      isAsking = false
    }
  }

  /**
   * Sends them in their order. Each leaves the list once it has arrived, so that another try sends only the others. One
   * of which only the answer got lost goes under its former name again, and so takes its own place.
   */
  async function send(upload: (picture: Picture, counter: number) => Promise<unknown>): Promise<void> {
    let counter = Date.now()
    while (pictures.length) {
      const [picture] = pictures
      await upload(picture, (picture.counter ??= ++counter))
      const place = pictures.indexOf(picture)
      if (place >= 0) drop(pictures.splice(place, 1))
    }
  }

  return {
    pictures,
    take,
    askAndTake,
    send,
    takeBack,
    remove: (index: number) => drop(pictures.splice(index, 1)),
    clear,
  }
}
