import type { Request, RequestDocument } from '@/core/types'

const certificate = 'certificate_of_delivery'
/** The backend keeps them with the request, for itself. */
const hidden = new Set(['ots', 'pdf_image', certificate])

export const deliveredDocuments = ({ documents }: Pick<Request, 'documents'>): RequestDocument[] =>
  documents?.filter(({ type }) => !hidden.has(type)) ?? []

export const certificatesOf = ({ documents }: Pick<Request, 'documents'>): RequestDocument[] =>
  documents?.filter(({ type }) => type === certificate) ?? []
