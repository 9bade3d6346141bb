/*
 * Makes up the content of a listed document from its holder and its entry. The extension in the
 * name decides between a picture and a PDF; for pictures the type then chooses what is drawn, and
 * `size` has no effect on a PDF.
 */
import { part, type StoredRecord } from '../store.ts'
import type { UploadedFile } from '../state.ts'
import { logo, portrait, receipt } from './pictures.ts'
import { pdf } from './pdf.ts'

/** Draws the file of a sample document when it is asked for, so that nothing has to be kept. */
export function sampleFile(
  holder: StoredRecord,
  document: Record<string, unknown>,
  size: number,
): UploadedFile {
  const name = String(document.name)
  if (!/\.(png|jpe?g|gif)$/i.test(name))
    return { content: printed(holder, document), mimeType: 'application/pdf' }
  // The media type is PNG even for a name ending in .jpg, since that is what gets drawn.
  return { content: picture(holder, String(document.type), name, size), mimeType: 'image/png' }
}

function picture(holder: StoredRecord, type: string, name: string, size: number): Buffer {
  if (type === 'profile_picture') return portrait(holder._id, holder.gender === 'woman', size)
  if (type === 'logo') return logo(String(part(holder, 'parametrization').color ?? '#F57C00'), size)
  // Any other picture ends here, so `dni.png` of type `national_id` also looks like a receipt.
  return receipt(name, size)
}

function printed(holder: StoredRecord, document: Record<string, unknown>): Buffer {
  // Missing name parts are skipped; a holder with none of them, such as a company, falls back on
  // `name`.
  const person = [holder.firstName, holder.lastName, holder.lastName2].filter(Boolean).join(' ')
  const lines = [person || String(holder.name ?? ''), String(document.date ?? '').slice(0, 10), '']
  if (String(document.type).includes('payroll')) {
    lines.push(
      'Salario base: 1.842,50 €',
      'Plus de convenio: 126,30 €',
      'Retenciones: -341,18 €',
      '',
      'Líquido a percibir: 1.627,62 €',
    )
  } else {
    lines.push('Documento de ejemplo del entorno de desarrollo.')
  }
  return pdf(String(document.subject ?? document.name), lines)
}
