import { getExtension } from '@/core/files'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { persistentStorage } from '@/core/persistentStorage'
import { settings } from '@/core/settings'
import { sessionSignal } from '@/core/sessionSpan'
import { slugify } from '@/core/text'
import type { DocumentEntry, ReadDocumentsMap } from '@/core/types'
import { t } from '@/l10n/translator'
import { crashReports } from '@/platform/crashReports'
import { isAndroid, isIOS } from '@/platform/device'
import { showAlert } from '@/platform/dialogs'
import { documentViewer } from '@/platform/documentViewer'
import { fileStore } from '@/platform/files'
import { focusedElement } from '@/platform/focus'
import { openPage } from '@/platform/inAppBrowser'
import { showPhoto } from '@/platform/photoViewer'
import { openModal } from '@/widgets/modals/modals'
import { asFileName, DocumentCacheService } from './DocumentCacheService'
import { readDocumentsService } from './readDocumentsService'

const shownFolder = 'cache_documents/shown'

/** A viewer gets the file under the document's own name, and many are called alike: each lies in a folder of its own. */
const placeToShow = ({ holder_id, hmac, name }: DocumentEntry) =>
  `${shownFolder}/${asFileName(`${holder_id ?? ''}_${hmac}`)}/${shownName(name)}`

const noReaderMessage =
  'Necesitas instalar un visor PDF en tu teléfono Android. Te recomendamos usar Adobe Acrobat Reader. ' +
  'Pulsa en Ok para buscarlo en el Google Play Store.'

/** The viewer shows the file's name, so it gets the document's; programs choose themselves by the extension. */
export function shownName(name: string): string {
  const title = name.includes('.') ? name.slice(0, name.lastIndexOf('.')) : name
  return `${slugify(title) || 'document'}.${getExtension(name)?.replace(/\W/g, '') || 'pdf'}`
}

/** What is on its way to the user's eyes. */
const opening = new Map<string, { session: AbortSignal; result: Promise<boolean> }>()

/**
 * Shows a document in the phone's program for it, once for several taps. `readMap` is what the caller has marked the
 * document read in: it is stored once the file is there. False when it could not be fetched, which the user is told.
 */
export function downloadAndShowPDF(
  document: DocumentEntry,
  holderId: string | undefined,
  entity = 'requests',
  readMap?: ReadDocumentsMap,
): Promise<boolean> {
  const key = placeToShow({ ...document, holder_id: holderId ?? document.holder_id })
  const running = opening.get(key)
  // What the former user has asked for comes to nothing.
  if (running && !running.session.aborted) return running.result
  const result = fetchAndShow(document, holderId, entity, readMap)
  const own = { session: sessionSignal(), result }
  opening.set(key, own)
  const forget = () => void (opening.get(key) === own && opening.delete(key))
  result.then(forget, forget)
  return result
}

async function fetchAndShow(
  document: DocumentEntry,
  holderId: string | undefined,
  entity: string,
  readMap: ReadDocumentsMap | undefined,
): Promise<boolean> {
  const session = sessionSignal()
  const companyID = persistentStorage.get('companyID')
  // The loading indicator takes the focus, and is gone when it could be given back.
  const opener = focusedElement()
  const path = await fetchShownFile({ ...document, holder_id: holderId ?? document.holder_id }, entity)
  // A document that took long must not open for the next user, nor in another company.
  if (session.aborted || persistentStorage.get('companyID') !== companyID) return true
  if (!path) {
    await tell('pdf.alerts.error_try_again')
    return false
  }
  // What the backend misses now, it gets with the next document.
  void readDocumentsService.persist(readMap).catch(() => {})
  await show(path, document.name, opener)
  return true
}

async function fetchShownFile(document: DocumentEntry, entity: string): Promise<string | undefined> {
  let step = 'error-getting-document-from-cache'
  showLoading()
  try {
    const company = { companies_id: persistentStorage.get('companyID') }
    const path = await new DocumentCacheService(entity).getDocument(document, company)
    if (!fileStore) return path
    step = 'error-copying-file'
    // On iOS the viewer is part of the app, so the former one has been closed.
    if (isIOS()) await fileStore.removeFolder(shownFolder).catch(() => {})
    return await fileStore.copy(path, placeToShow(document))
  } catch (failure) {
    console.error(step, failure)
    crashReports?.log(`Error downloading pdf: ${step} ${String((failure as Error | undefined)?.message)}`)
    return undefined
  } finally {
    hideLoading()
  }
}

const tell = (key: string) => showAlert(t(key), t('pdf.alerts.error'))

async function show(path: string, name: string, opener: HTMLElement | null): Promise<void> {
  const isOwnViewer = isAndroid() && persistentStorage.get('localPDFViewer') && getExtension(name) === 'pdf'
  if (!documentViewer || isOwnViewer) {
    const { closed } = await openModal(() => import('./PdfViewer.vue'), { path, title: name })
    void closed.then(() => opener?.focus())
    return
  }
  try {
    if (await documentViewer.open(path)) return
    await showAlert(noReaderMessage, 'Error')
    openPage(settings.pdfReaderStoreUrl)
  } catch (error) {
    console.error('The document could not be shown', error)
    await tell('pdf.alerts.error_show_pdf')
  }
}

const entities: Record<string, string | undefined> = { task: 'human_tasks', employees: 'employees' }

/**
 * Shows a picture on the whole screen. `kind` is that of the record that holds it: a request unless said. False when it
 * could not be shown, which the user is told.
 */
export async function showFullImage(
  document: DocumentEntry,
  holderId: string | undefined,
  kind?: string,
): Promise<boolean> {
  const session = sessionSignal()
  const opener = focusedElement()
  showLoading()
  try {
    const cache = new DocumentCacheService(entities[kind ?? ''] ?? 'requests')
    const picture = await cache.getPicture({ ...document, holder_id: holderId })
    if (!session.aborted) await showPhoto(picture, t('common.close'), opener)
    return true
  } catch (error) {
    console.error('error displaying full image', error)
  } finally {
    hideLoading()
  }
  if (!session.aborted) await tell('pdf.alerts.error_try_again')
  return false
}
