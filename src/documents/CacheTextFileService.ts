import { fileStore } from '@/platform/files'

/** Apart from the documents, so that it can be emptied alone. */
const folder = 'cache_texts'

/** Texts as files, for uploads that take only those. */
export const CacheTextFileService = {
  /** Where the file lies; one of the same name is gone. */
  async writeToFile(name: string, text: string): Promise<string> {
    const content = new Blob([text], { type: 'text/plain' })
    if (!fileStore) return URL.createObjectURL(content)
    await CacheTextFileService.removeFiles()
    return fileStore.write(`${folder}/${name}`, content, false)
  },

  /** Nothing that somebody has written or drawn stays behind on the phone. */
  async removeFiles(path?: string): Promise<void> {
    if (!fileStore) return path ? URL.revokeObjectURL(path) : undefined
    await fileStore.removeFolder(folder).catch(() => {})
  },
}
