// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, ref, type App } from 'vue'
import { newerView } from './newerView'

/**
 * Set by the view's `setup`, so it can be called only after the view has been loaded and drawn.
 */
let finish: () => void
const SampleView = defineComponent({
  props: { text: { type: String, default: '' } },
  emits: { 'go-back': (_count: number) => true },
  setup(props, { emit }) {
    finish = () => emit('go-back', 7)
    return () => h('p', props.text)
  },
})

let app: App
const page = document.createElement('main')
/**
 * Gives the loader's promise and the delayed listeners time to run.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5))
afterEach(() => app.unmount())

async function show(render: () => ReturnType<typeof h>) {
  app = createApp({ render })
  app.mount(page)
  await settle()
}

test('a view follows its properties, and the screen hears it after it has finished', async () => {
  const View = newerView(async () => ({ default: SampleView }))
  const text = ref('first')
  const goBack = vi.fn()
  await show(() => h(View, { text: text.value, onGoBack: goBack }))
  // The new text reaches the loaded view through the attributes of its place, without loading it
  // again.
  text.value = 'second'
  await nextTick()
  expect(page.textContent).toBe('second')

  finish()
  // `newerView` hands listeners to `setTimeout`, so the call comes only after `emit` has returned.
  expect(goBack).not.toHaveBeenCalled()
  await settle()
  expect(goBack.mock.calls).toEqual([[7]])
})

test('a view that cannot be loaded is reported, and the rest of the screen works', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const failure = new Error('no such file')
  // A promise that just rejects tells nothing about the view's type, so it is named here.
  const View = newerView<typeof SampleView>(() => Promise.reject(failure))
  await show(() => h('div', [h(View), 'the rest']))
  expect(page.textContent).toBe('the rest')
  // The loader's own error has to arrive unchanged and alone.
  expect(report).toHaveBeenCalledExactlyOnceWith(failure)
})
