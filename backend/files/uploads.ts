import { raw, type Request } from 'express'
import type { UploadedFile } from '../state.ts'

/** Reads an upload whatever its media type says: the address names the file, its holder and its type. */
export const readUpload = raw({ type: () => true, limit: '40mb' })

/** The phone's file transfer wraps the file in a form, the web view sends it as it is. */
export async function uploadedContent(request: Request): Promise<Buffer> {
  const body: unknown = request.body
  const content = Buffer.isBuffer(body) ? body : Buffer.alloc(0)
  const type = request.headers['content-type'] ?? ''
  if (!type.startsWith('multipart/form-data')) return content
  const headers = { 'content-type': type }
  const form = await new globalThis.Response(new Uint8Array(content), { headers }).formData()
  const file = [...form.values()].find((value) => value instanceof File)
  return file ? Buffer.from(await file.arrayBuffer()) : Buffer.alloc(0)
}

export const uploadedFile = async (request: Request): Promise<UploadedFile> => ({
  content: await uploadedContent(request),
  mimeType: mimeTypeOf(request.params.name),
})

const mimeTypes: Record<string, string | undefined> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  pdf: 'application/pdf',
}

const mimeTypeOf = (name: unknown): string =>
  mimeTypes[String(name).split('.').at(-1)?.toLowerCase() ?? ''] ?? 'application/octet-stream'
