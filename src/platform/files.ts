import { Capacitor } from '@capacitor/core'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { scriptedOr } from './scriptedPhone'

export interface FileStore {
  /** Where the file lies on the phone; nothing when it does not. */
  find(path: string, permanent: boolean): Promise<string | undefined>
  /** Writes the file and tells where it lies. */
  write(path: string, content: Blob, permanent: boolean): Promise<string>
  removeFolder(path: string): Promise<void>
}

const directoryOf = (permanent: boolean) => (permanent ? Directory.Data : Directory.Cache)

async function base64Of(content: Blob): Promise<string> {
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
          return (await Filesystem.writeFile({ path, data, directory, recursive: true })).uri
        },
        async removeFolder(path) {
          await Filesystem.rmdir({ path, directory: Directory.Cache, recursive: true })
        },
      }
    : undefined,
)
