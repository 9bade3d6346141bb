import { beforeEach, expect, test, vi } from 'vitest'

const phone = vi.hoisted(() => ({
  open: vi.fn<(path: string) => Promise<boolean>>(),
  find: vi.fn<(path: string) => Promise<string | undefined>>(),
  alert: vi.fn(async () => {}),
  openPage: vi.fn(),
  hideLoading: vi.fn(),
  persist: vi.fn(async () => {}),
}))
vi.mock('@/widgets/modals/modals', () => ({}))
vi.mock('@/platform/documentViewer', () => ({ documentViewer: { open: phone.open } }))
vi.mock('@/platform/files', () => ({
  fileStore: { find: phone.find, copy: async (_from: string, path: string) => path },
}))
vi.mock('@/platform/dialogs', () => ({ showAlert: phone.alert }))
vi.mock('@/platform/inAppBrowser', () => ({ openPage: phone.openPage }))
vi.mock('@/core/loadingOverlay', () => ({ showLoading: () => {}, hideLoading: phone.hideLoading }))
vi.mock('@/l10n/translator', () => ({ t: (key: string) => key }))
vi.mock('./readDocumentsService', () => ({ readDocumentsService: { persist: phone.persist } }))
vi.stubGlobal('document', { activeElement: null })
let companyID = '"c1"'
vi.stubGlobal('localStorage', {
  getItem: (key: string) => (key === 'quorvelin-companyID' ? companyID : null),
})

const { downloadAndShowPDF } = await import('./openDocument')
const open = () =>
  downloadAndShowPDF({ name: 'Mi nota.pdf', type: 'x', hmac: 'h' }, 'holder', 'employees', { _id: 'me' })

beforeEach(() => {
  vi.clearAllMocks()
  companyID = '"c1"'
  phone.find.mockResolvedValue('/cache/h.pdf')
  phone.open.mockResolvedValue(true)
})

test('the viewer gets a file named as the document, and what was read is stored', async () => {
  await open()
  expect(phone.open).toHaveBeenCalledWith('cache_documents/shown/holder_h/mi-nota.pdf')
  expect(phone.persist).toHaveBeenCalledWith({ _id: 'me' })
  expect(phone.alert).not.toHaveBeenCalled()
})

test('two quick taps open it once, and a later one opens it again', async () => {
  await Promise.all([open(), open()])
  expect(phone.open).toHaveBeenCalledTimes(1)
  await open()
  expect(phone.open).toHaveBeenCalledTimes(2)
})

test('what arrives after a change of company is not shown there', async () => {
  phone.find.mockImplementationOnce(async () => {
    companyID = '"c2"'
    return '/cache/h.pdf'
  })
  await open()
  expect(phone.open).not.toHaveBeenCalled()
})

test('without a program for it the user is led to one', async () => {
  phone.open.mockResolvedValue(false)
  await open()
  expect(phone.alert).toHaveBeenCalledWith(expect.stringContaining('instalar un visor PDF'), 'Error')
  expect(phone.openPage).toHaveBeenCalledOnce()
})

test('a document that cannot be fetched is told once nothing covers the screen, and stays unread', async () => {
  phone.find.mockRejectedValue(new Error('no room'))
  phone.alert.mockImplementationOnce(async () => expect(phone.hideLoading).toHaveBeenCalledOnce())
  await open()
  expect(phone.alert).toHaveBeenCalledWith('pdf.alerts.error_try_again', 'pdf.alerts.error')
  expect(phone.persist).not.toHaveBeenCalled()
})
