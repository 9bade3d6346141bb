import { expect, test } from 'vitest'
import type { RequestDocument } from '@/core/types'
import {
  annotationsOf,
  documentsToReview,
  documentsToSign,
  hasSigningFailed,
  isAlreadySigned,
  signedFileIsCorrect,
} from './signatureRules'

const file = (type: string, more: Partial<RequestDocument> = {}): RequestDocument => ({
  type,
  name: `${type}.pdf`,
  hmac: type,
  ...more,
})
const signed = (more: Partial<RequestDocument> = {}) =>
  file('contract', { signed: true, file_length: 9, ...more })

test.each<[string, RequestDocument[], boolean, boolean, boolean?]>([
  ['only the drawn signature is there', [file('contract'), file('signature')], false, false],
  ['the signed version is empty', [file('contract'), signed({ file_length: 0 })], false, false, true],
  ['the signed version is there', [file('contract'), signed()], true, true],
  ['its length is not told', [signed({ file_length: undefined })], true, true],
  ['there are two of them', [signed(), signed()], true, false],
])('%s', (_, documents, isSigned, isCorrect, hasFailed = false) => {
  const standing = [isAlreadySigned, signedFileIsCorrect, hasSigningFailed].map((rule) => rule({ documents }))
  expect(standing).toEqual([isSigned, isCorrect, hasFailed])
})

test('the signer reads the papers and fills in their texts, and sees nothing that is the backend’s own', () => {
  const annotations = [{ type: 'textInput', fieldName: 'a' }, { type: 'signature' }]
  const documents = [
    file('contract', { annotations }),
    file('PDF_image', { annotations }),
    file('pdf_image', { annotations }),
    file('proof.OTS'),
    signed({ file_length: 0 }),
    file('signature_form'),
    file('signature'),
  ]
  expect(documentsToSign({ documents })).toEqual([documents[0]])
  expect(documentsToReview({ documents })).toEqual([documents[0], documents[5]])
  expect(annotationsOf({ documents })).toEqual([annotations[0]])
})
