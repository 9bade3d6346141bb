import { http, type QueryParams } from '@/core/http'
import { sessionSignal } from '@/core/sessionSpan'
import type { DocumentEntry } from '@/core/types'
import { fileStore } from '@/platform/files'
import { fileAddress } from './fileAddress'

/** A company's people all have a photo: a few downloads at a time leave room for what the user asks for. */
const atOnce = 6
let running = 0
const waiting: (() => void)[] = []

async function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  if (running >= atOnce) await new Promise<void>((resolve) => waiting.push(resolve))
  running++
  try {
    return await work()
  } finally {
    running--
    waiting.shift()?.()
  }
}

/** Told by what is in it, so that a new version is another file. Nothing in it can lead to another folder. */
export function cacheName({ hmac, name }: Pick<DocumentEntry, 'hmac' | 'name'>, thumb?: unknown): string {
  const extension = name.includes('.') ? `.${name.split('.').pop()}` : ''
  const file = `${hmac}${thumb ? `_thumb_${String(thumb)}.jpg` : ''}${extension}`
  return file
    .replace('.jpg.jpg', '.jpg')
    .replace(/[^\w.-]/g, '_')
    .replace(/\.{2,}/g, '.')
}

/** Documents of the records of one resource, downloaded once and then read from the phone. */
export class DocumentCacheService {
  constructor(
    private readonly entity: string,
    private readonly folder = 'cache_documents',
    private readonly permanent = false,
  ) {}

  /** The path of the file on the phone; in a browser, which caches by itself, its address. */
  async getDocument(document: DocumentEntry | undefined, options: QueryParams = {}): Promise<string> {
    if (!document) throw { err: 'has_no_profile_picture' }
    const address = fileAddress(this.entity, document, options)
    const store = fileStore
    if (!store) return address

    const path = `${this.folder}/${cacheName(document, options.thumb)}`
    const found = await store.find(path, this.permanent)
    if (found) return found
    const signal = sessionSignal()
    return inTurn(async () => {
      // Those who still wait when their user leaves must not load his documents for the next one.
      if (signal.aborted) throw new Error('signed-out')
      const { data } = await http.get<Blob>(address, { responseType: 'blob', signal })
      return store.write(path, data, this.permanent)
    })
  }

  removeTemporaryFiles(): void {
    fileStore?.removeFolder('cache_documents/temp').catch(() => console.log('No temporary files to remove'))
  }
}
