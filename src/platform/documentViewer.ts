import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

export interface DocumentViewer {
  /** Shows a file of the phone in the program for its kind. False when the phone has none; else it may fail. */
  open(path: string): Promise<boolean>
}

const noProgram = 'OS-PLUG-FLVW-0010'

/** Absent in a plain browser. */
export const documentViewer = scriptedOr<DocumentViewer | undefined>(
  'documentViewer',
  Capacitor.isNativePlatform()
    ? {
        async open(path) {
          const { FileViewer } = await import('@capacitor/file-viewer')
          try {
            await FileViewer.openDocumentFromLocalPath({ path })
            return true
          } catch (error) {
            if ((error as { code?: string }).code === noProgram) return false
            throw error
          }
        },
      }
    : undefined,
)
