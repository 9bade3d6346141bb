// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, onUnmounted, reactive, ref, shallowRef, type App } from 'vue'
import ComponentView from './ComponentView.vue'

/**
 * Called whenever a `SampleView` is unmounted.
 */
const ended = vi.fn()
/**
 * Vitest moves `vi.mock` above the other statements, so the object its factory refers to has to be
 * hoisted as well. It can be filled later, because `loadView` looks a name up only when called.
 */
const views: Record<string, unknown> = vi.hoisted(() => ({}))
vi.mock('./viewRegistry', () => ({
  loadView: (name: string) =>
    views[name] ? Promise.resolve(views[name]) : Promise.reject(new Error(`no ${name}`)),
}))

/**
 * The `emit` of the view set up last, so that a test can send events from inside it.
 */
let send: (event: string, ...payload: unknown[]) => void
views.SampleView = {
  props: { text: { type: String, default: 'nothing' } },
  emits: ['go-back', 'goBack'],
  // Both spellings are declared, as a view may use either.
  setup(props: { text: string }, { emit }: { emit: typeof send }) {
    send = emit
    onUnmounted(ended)
    return () => h('p', props.text)
  },
}

let app: App
const page = document.createElement('main')
/**
 * Real time, long enough for the view's promise to resolve and for timers without delay to run.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5))

async function show(render: () => ReturnType<typeof h>) {
  app = createApp({ render })
  app.mount(page)
  await settle()
}
// `app` is the one mounted last; a test that mounts two has to unmount the first itself.
afterEach(() => {
  app.unmount()
  vi.restoreAllMocks()
})

/**
 * The attributes come last, so a case can replace the id or the name.
 */
const bridge = (attributes: object) => h(ComponentView, { id: 'sample', name: 'SampleView', ...attributes })

test.each([
  // What changes: the object as a whole, one of its members, something inside a member that is raw data.
  ['reference', 'new object', 'second'],
  ['reference', 'member', 'first'],
  ['collection', 'member', 'second'],
  ['value', 'member', 'second'],
] as const)('followed by %s, a change of the %s shows "%s"', async (watchDepth, change, shown) => {
  // The render function reads the reference alone. A changed member therefore does not draw the
  // screen again, and the view learns of it only if the bridge itself watches that deep.
  const props = shallowRef(reactive({ text: 'first' }))
  await show(() => bridge({ props: props.value, watchDepth }))
  if (change === 'member') props.value.text = 'second'
  else props.value = reactive({ text: 'second' })
  await nextTick()
  expect(page.textContent).toContain(shown)
})

test('properties can be read once, and ones that vanish fall back to their defaults', async () => {
  const text = ref('first')
  // The change of `text` draws the screen again with a new `initialProps`, yet the view must keep
  // what it was first given.
  await show(() => bridge({ initialProps: { text: text.value } }))
  text.value = 'second'
  await nextTick()
  expect(page.textContent).toContain('first')
  app.unmount()

  const props = shallowRef<object | null>({ text: 'first' })
  await show(() => bridge({ props: props.value }))
  // With no properties left, `text` must return to its default instead of keeping 'first'.
  props.value = null
  await nextTick()
  expect(page.textContent).toContain('nothing')
})

test.each(['go-back', 'goBack'])(
  '"%s" reaches the screen once, after the view has finished',
  async (event) => {
    const goBack = vi.fn()
    await show(() => bridge({ onGoBack: goBack }))
    send(event, 7)
    // Nothing may arrive while `send` is still running, since the listener may take the view off
    // the screen.
    expect(goBack).not.toHaveBeenCalled()
    await settle()
    // One entry also proves that the two spellings do not both reach the listener.
    expect(goBack.mock.calls).toEqual([[7]])
  },
)

test('the view ends with its place on the screen', async () => {
  const isShown = ref(true)
  await show(() => h('div', isShown.value ? [bridge({})] : []))
  // Earlier tests unmounted views too, so the count starts again here.
  ended.mockClear()
  isShown.value = false
  await nextTick()
  expect(ended).toHaveBeenCalledOnce()
})

test.each([
  ['without an id', { id: '' }, 'unique id'],
  ['of an unknown name', { name: 'Missing' }, 'no Missing'],
])('a view %s is reported, and the rest of the screen works', async (_, attributes, message) => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  await show(() => h('div', [bridge(attributes), 'the rest']))
  // The failed view leaves no text of its own beside its neighbour.
  expect(page.textContent).toBe('the rest')
  // What is reported may be an error or a text, hence `String`.
  expect(String(report.mock.calls[0][0])).toContain(message)
})
