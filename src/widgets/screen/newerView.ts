import { defineComponent, h, shallowRef, type Component } from 'vue'

type Listener = (...payload: unknown[]) => void

/** Listeners hear a view once it has finished what it was doing: they may take it off the screen. */
const heardLater = (attributes: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(attributes).map(([name, value]) => [
      name,
      /^on[A-Z]/.test(name) && typeof value === 'function'
        ? (...payload: unknown[]) => void setTimeout(value as Listener, 0, ...payload)
        : value,
    ]),
  )

/**
 * A newer view for a classic screen, loaded when it first shows; it takes the properties and events of the view:
 * `const PinView = newerView(() => import('@/profile/views/PinView.vue'))`.
 */
export function newerView<View extends Component>(load: () => Promise<{ default: View }>): View {
  const place = defineComponent({
    inheritAttrs: false,
    setup(_, { attrs }) {
      const view = shallowRef<View>()
      // The rest of the screen works on without a view that cannot be shown.
      load().then((loaded) => (view.value = loaded.default), console.error)
      return () => view.value && h(view.value, heardLater(attrs))
    },
  })
  return place as unknown as View
}
