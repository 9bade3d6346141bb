// @vitest-environment happy-dom
import { h, render } from 'vue'
import { expect, test } from 'vitest'
import TypedText from '@/widgets/messages/TypedText.vue'

test.each([
  ['Si a < b,\n¿qué hago?', 'Si a < b,\n¿qué hago?'],
  ['<script>alert(1)', '<script>alert(1)'],
  ['<p>De la <b>web</b></p>', 'De la web'],
])('%j reads %j', (text, read) => {
  const page = document.createElement('div')
  render(h(TypedText, { text }), page)
  expect(page.textContent).toBe(read)
})
