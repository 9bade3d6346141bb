import { Capacitor } from '@capacitor/core'

interface Bridge {
  nativePromise?(plugin: string, method: string, options: unknown): Promise<{ data?: unknown }>
}

/**
 * The bridge looks for the length of every answer to what the page has sent, so that one of nothing but `null` fails there,
 * and seems never to have come. It gets something that is written as `null`.
 */
export function letNullArrive(): void {
  const bridge = Capacitor as Bridge
  const { nativePromise } = bridge
  if (!nativePromise) return
  bridge.nativePromise = async (plugin, method, options) => {
    const reply = await nativePromise(plugin, method, options)
    if (plugin === 'CapacitorHttp') reply.data ??= { toJSON: () => null }
    return reply
  }
}
