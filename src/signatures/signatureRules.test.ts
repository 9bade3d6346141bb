import { expect, test } from 'vitest'
import type { RequestDocument } from '@/core/types'
import { annotationsOf, documentsToSign, isAlreadySigned, signedFileIsCorrect } from './signatureRules'

const file = (type: string, more: Partial<RequestDocument> = {}): RequestDocument => ({
  type,
  name: `${type}.pdf`,
  hmac: type,
  ...more,
})
const signed = (more: Partial<RequestDocument> = {}) =>
  file('contract', { signed: true, file_length: 9, ...more })

test.each<[string, RequestDocument[], boolean, boolean]>([
  ['only the drawn signature is there', [file('contract'), file('signature')], false, false],
  ['the signed version is empty', [file('contract'), signed({ file_length: 0 })], false, false],
  ['the signed version is there', [file('contract'), signed()], true, true],
  ['its length is not told', [signed({ file_length: undefined })], true, true],
  ['there are two of them', [signed(), signed()], true, false],
])('%s', (_, documents, isSigned, isCorrect) => {
  expect([isAlreadySigned({ documents }), signedFileIsCorrect({ documents })]).toEqual([isSigned, isCorrect])
})

test('the signer reads the papers and fills in their texts, and sees nothing that is the backend’s own', () => {
  const annotations = [{ type: 'textInput', fieldName: 'a' }, { type: 'signature' }]
  const documents = [
    file('contract', { annotations }),
    file('PDF_image', { annotations }),
    file('pdf_image', { annotations }),
    file('proof.OTS'),
    signed({ file_length: 0 }),
  ]
  expect(documentsToSign({ documents })).toEqual([documents[0]])
  expect(annotationsOf({ documents })).toEqual([annotations[0]])
})
