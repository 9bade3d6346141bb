import { Capacitor } from '@capacitor/core'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { scriptedOr } from './scriptedPhone'

export interface FileStore {
  /** Where the file lies on the phone; nothing when it does not. */
  find(path: string, permanent: boolean): Promise<string | undefined>
  /** Writes the file and tells where it lies. */
  write(path: string, content: Blob, permanent: boolean): Promise<string>
  /** Puts a second file beside those written, in place of one with that name, and tells where it lies. */
  copy(from: string, path: string): Promise<string>
  removeFolder(path: string): Promise<void>
}

const directoryOf = (permanent: boolean) => (permanent ? Directory.Data : Directory.Cache)

export async function base64Of(content: Blob): Promise<string> {
  const dataUrl = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(content)
  })
  return dataUrl.slice(dataUrl.indexOf(',') + 1)
}

/** Absent in a plain browser, which keeps what it has loaded by itself. */
export const fileStore = scriptedOr<FileStore | undefined>(
  'fileStore',
  Capacitor.isNativePlatform()
    ? {
        async find(path, permanent) {
          try {
            return (await Filesystem.stat({ path, directory: directoryOf(permanent) })).uri
          } catch {
            return undefined
          }
        },
        async write(path, content, permanent) {
          const data = await base64Of(content)
          const directory = directoryOf(permanent)
          // Whatever ends the writing early, no half of a file is ever found under the name.
          const unfinished = `${path}.part`
          await Filesystem.writeFile({ path: unfinished, data, directory, recursive: true })
          await Filesystem.rename({ from: unfinished, to: path, directory, toDirectory: directory })
          return (await Filesystem.getUri({ path, directory })).uri
        },
        async copy(from, path) {
          const to = { path, directory: Directory.Cache }
          // Neither phone copies over a file or into a folder that is missing.
          await Filesystem.deleteFile(to).catch(() => {})
          const folder = path.slice(0, path.lastIndexOf('/'))
          await Filesystem.mkdir({ path: folder, directory: Directory.Cache, recursive: true }).catch(
            () => {},
          )
          return (await Filesystem.copy({ from, to: path, toDirectory: Directory.Cache })).uri
        },
        async removeFolder(path) {
          await Filesystem.rmdir({ path, directory: Directory.Cache, recursive: true })
        },
      }
    : undefined,
)

/** What is in a file that the camera, the cropping or the file store has given the address of. */
export async function readFile(address: string): Promise<Blob> {
  const isOnPhone = Capacitor.isNativePlatform() && !/^(blob|data|https?):/.test(address)
  if (!isOnPhone) return (await fetch(address, { credentials: 'include' })).blob()
  // Not by `fetch` of its web address: on Android that call would leave the phone.
  const { data } = await Filesystem.readFile({ path: address })
  return typeof data === 'string' ? (await fetch(`data:;base64,${data}`)).blob() : data
}
