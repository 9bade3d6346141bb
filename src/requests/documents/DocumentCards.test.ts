// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { createApp, h } from 'vue'
import type { RequestDocument } from '@/core/types'
import DocumentCards from './DocumentCards.vue'

test('a document with a judgement that the app does not know is shown without one', () => {
  const documents = ['validated', 'in_review'].map((status) => ({
    type: 'report',
    name: `${status}.pdf`,
    status,
  })) as RequestDocument[]
  const page = document.createElement('main')
  const app = createApp({ render: () => h(DocumentCards, { request: { type: 'sickness', documents } }) })
  app.mount(page)
  expect([...page.querySelectorAll('li')].map((card) => card.textContent.trim())).toEqual([
    'validated.pdfabsence-inbox.approved',
    'in_review.pdf',
  ])
  app.unmount()
})
