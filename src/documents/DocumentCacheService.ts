import { getExtension } from '@/core/files'
import { http, type QueryParams } from '@/core/http'
import { sessionSignal } from '@/core/sessionSpan'
import type { DocumentEntry } from '@/core/types'
import { fileStore, readFile } from '@/platform/files'
import { webView } from '@/platform/webView'
import { fileAddress } from './fileAddress'

/**
 * A company's people all have a photo: those take turns, and what the user opens waits for none of them. An iPhone has four
 * connections to a host, of which they leave one.
 */
const atOnce = 3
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

/** What is being fetched, by where it will lie: whoever asks for the same file meanwhile gets it with them. */
const fetches = new Map<string, { signal: AbortSignal; path: Promise<string> }>()

function together(place: string, signal: AbortSignal, fetchFile: () => Promise<string>): Promise<string> {
  const running = fetches.get(place)
  // What the former user has asked for comes to nothing.
  if (running && !running.signal.aborted) return running.path
  const own = { signal, path: fetchFile() }
  fetches.set(place, own)
  const forget = () => void (fetches.get(place) === own && fetches.delete(place))
  own.path.then(forget, forget)
  return own.path
}

/** Nothing that comes from the backend can lead to another folder. */
export const asFileName = (text: string): string => text.replace(/[^\w.-]/g, '_').replace(/\.{2,}/g, '.')

/** The web view could open what lies in the cache, and would run a script in a drawing or a page. */
const withoutScript =
  /^\.(pdf|jpe?g|png|gif|webp|bmp|tiff?|hei[cf]|docx?|xlsx?|pptx?|od[tsp]|rtf|csv|txt|zip)$/i

/** Told by what is in it, so that a new version is another file. Whoever opens it gets a copy under its own name. */
export function cacheName({ hmac, name }: Pick<DocumentEntry, 'hmac' | 'name'>, thumb?: unknown): string {
  const ending = name.includes('.') ? `.${name.split('.').pop()}` : ''
  const extension = withoutScript.test(ending) ? ending : '.txt'
  const file = `${hmac}${thumb ? `_thumb_${String(thumb)}.jpg` : ''}${extension}`
  return asFileName(file.replace('.jpg.jpg', '.jpg'))
}

async function download(address: string, signal: AbortSignal): Promise<Blob> {
  // Those who still wait when their user leaves must not load his documents for the next one.
  if (signal.aborted) throw new Error('signed-out')
  const { data } = await http.get<Blob>(address, { responseType: 'blob', signal })
  // A Wi-Fi's sign-in page would be taken for the document for ever.
  if (!data.size || data.type.startsWith('text/html')) throw new Error('The answer is no document')
  return data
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
    const signal = sessionSignal()
    return together(`${String(this.permanent)} ${path}`, signal, async () => {
      const found = await store.find(path, this.permanent)
      const fetchFile = async () => store.write(path, await download(address, signal), this.permanent)
      return found ?? (options.thumb ? inTurn(fetchFile) : fetchFile())
    })
  }

  /** The address at which the web view shows it as a picture: a drawing is kept as text, which would show nothing. */
  async getPicture(document: DocumentEntry): Promise<string> {
    const path = await this.getDocument(document)
    if (!fileStore || getExtension(document.name) !== 'svg') return webView.toLocalAddress(path)
    const drawing = await readFile(path)
    return `data:image/svg+xml,${encodeURIComponent(await drawing.text())}`
  }

  removeTemporaryFiles(): void {
    fileStore?.removeFolder('cache_documents/temp').catch(() => console.log('No temporary files to remove'))
  }
}
