import type { DocumentAnnotation, Request, RequestDocument } from '@/core/types'

type Papers = Pick<Request, 'documents'> | undefined

const documentsOf = (request: Papers): RequestDocument[] => request?.documents ?? []
const isOfType = ({ type }: RequestDocument, ...parts: string[]) =>
  parts.some((part) => String(type).toLowerCase().includes(part))

/** The drawn signature has reached the backend; whether a document carries it is another question. */
export const thereIsASignature = (request: Papers): boolean =>
  documentsOf(request).some(({ type }) => type === 'signature')

/** The backend names a signed version also when it could not make one; that one is empty, and nothing is signed. */
const isSigned = ({ signed, file_length }: RequestDocument) => signed === true && file_length !== 0

export const isAlreadySigned = (request: Papers): boolean => documentsOf(request).some(isSigned)

/** The backend has tried to sign, and nothing came of it. */
export const hasSigningFailed = (request: Papers): boolean =>
  !isAlreadySigned(request) && documentsOf(request).some(({ signed }) => signed === true)

/** What has to be read before it is signed. */
export const documentsToReview = (request: Papers): RequestDocument[] =>
  documentsOf(request).filter(
    (document) =>
      !document.signed && document.type !== 'signature' && !isOfType(document, 'ots', 'pdf_image'),
  )

/** Those that everybody sees: a type that speaks of signatures is between the backend and the signer. */
export const documentsToSign = (request: Papers): RequestDocument[] =>
  documentsToReview(request).filter((document) => !isOfType(document, 'signature'))

export const signedDocuments = (request: Papers): RequestDocument[] =>
  documentsOf(request).filter((document) => document.signed === true && !isOfType(document, 'ots'))

export function signedFileIsCorrect(request: Papers): boolean {
  const signed = documentsOf(request).filter((document) => document.signed === true)
  return signed.length === 1 && isSigned(signed[0])
}

/** What the signer has to write into the documents. */
export const annotationsOf = (request: Papers): DocumentAnnotation[] =>
  documentsOf(request)
    .filter(({ type }) => type === 'pdf_image')
    .flatMap(({ annotations }) => annotations ?? [])
    .filter(({ type }) => type === 'textInput')

type Filled = Pick<DocumentAnnotation, 'value' | 'required'>

const isFilled = ({ value }: Filled) => Boolean(value)

export const filledRequiredCustomAnnotations = (annotations: readonly Filled[]): boolean =>
  annotations.filter(({ required }) => required).every(isFilled)

export const filledOptionalCustomAnnotations = (annotations: readonly Filled[]): boolean =>
  annotations.filter(({ required }) => !required).every(isFilled)
