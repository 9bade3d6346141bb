import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/** The phone whose native code carries the app's calls; one for a whole run by `PHONE_BRIDGE=android npm run e2e`. */
export type BridgedPhone = 'android' | 'ios'

interface NativeCall {
  callbackId: string
  pluginId: string
  methodName: string
  options: HttpCall
}

interface HttpCall {
  url: string
  method: string
  headers?: Record<string, string>
  data?: unknown
  dataType?: string
}

interface FormEntry {
  type: 'string' | 'base64File'
  key: string
  value: string
  fileName?: string
  contentType?: string
}

/**
 * Runs inside the page before Capacitor's own bridge, which then sends every call but a GET to this function's native
 * side. What that does to requests and answers follows `HttpRequestHandler` and its neighbours in Capacitor's sources.
 * It has the page's own `fetch` carry them, so that tests hear and fake calls as ever.
 */
function installNativeSide(platform: BridgedPhone): void {
  const page = window as unknown as Record<string, unknown>
  const isAndroid = platform === 'android'
  page.WEBVIEW_SERVER_URL = isAndroid ? 'https://localhost' : 'capacitor://localhost'
  page.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} }
  // But for calls the page stays in a browser: the other plug-ins are the scripted phone's concern.
  page.CapacitorCustomPlatform = { name: 'web', plugins: {} }

  // There the backend is another host than the page. For the page's own, the client would look up a cookie, and while it
  // does so keep the time itself, which it otherwise leaves to the web view.
  Object.defineProperty(window, 'cookieStore', { value: undefined })

  /** The phone's local server passes a GET on to the address that it names. */
  const targetOf = (address: string) =>
    address.includes('/_capacitor_http_interceptor_') ? new URL(address).searchParams.get('u')! : address
  const { open } = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.open = function (method: string, address: string | URL) {
    open.call(this, method, targetOf(String(address)), true)
  }
  const webFetch = window.fetch.bind(window)
  window.fetch = (resource, options) =>
    resource instanceof Request
      ? webFetch(new Request(targetOf(resource.url), resource), options)
      : webFetch(targetOf(String(resource)), options)

  const utf8 = (text: string) => new TextEncoder().encode(text)
  const bytes = (text: string) => Uint8Array.from(text, (sign) => sign.charCodeAt(0))

  function formBody(entries: FormEntry[], boundary: string): Blob {
    // Android writes names byte by byte and loses what is beyond the first 256 signs.
    const named = isAndroid ? bytes : utf8
    const parts = entries.flatMap(({ type, key, value, fileName, contentType }) => {
      const isFile = type === 'base64File'
      const file = isFile ? `; filename="${fileName}"` : ''
      const about = isFile ? `Content-Type: ${contentType}\r\nContent-Transfer-Encoding: binary\r\n` : ''
      const head = `--${boundary}\r\nContent-Disposition: form-data; name="${key}"${file}\r\n${about}\r\n`
      return [named(head), isFile ? bytes(atob(value)) : utf8(value), '\r\n']
    })
    return new Blob([...parts, `--${boundary}--\r\n`])
  }

  function bodyOf({ data, dataType }: HttpCall, headers: Headers): BodyInit | undefined {
    const contentType = headers.get('content-type')
    // Without a type neither phone sends a body.
    if (data === undefined || data === null || !contentType) return undefined
    if (dataType === 'file') return new Blob([bytes(atob(data as string))])
    if (dataType === 'formData') {
      const boundary = /boundary="?([^";]+)/.exec(contentType)?.[1] ?? crypto.randomUUID()
      headers.set('content-type', `multipart/form-data; boundary=${boundary}`)
      return formBody(data as FormEntry[], boundary)
    }
    if (typeof data === 'string') return utf8(data)
    if (contentType.includes('x-www-form-urlencoded')) {
      return new URLSearchParams(data as Record<string, string>).toString()
    }
    if (isAndroid || contentType.includes('application/json')) return JSON.stringify(data)
    throw new Error(`[ data ] argument could not be parsed for content type [ ${contentType} ]`)
  }

  function readByAndroid(text: string): unknown {
    const value = text.trim()
    if (!value) return ''
    if (/^".*"$/.test(value)) return value.slice(1, -1)
    if (/^-?\d+$/.test(value) && Math.abs(Number(value)) >= 2 ** 31) throw new Error(`For input: "${value}"`)
    try {
      return JSON.parse(value)
    } catch {
      return text
    }
  }

  /** Records lose the order of their fields on iOS; any other order will do. */
  const unordered = (_: string, value: unknown) =>
    value && typeof value === 'object' && !Array.isArray(value)
      ? Object.fromEntries(Object.entries(value).reverse())
      : value
  function readByIos(text: string): unknown {
    try {
      return JSON.parse(text, unordered)
    } catch {
      return 'The data couldn’t be read because it isn’t in the correct format.'
    }
  }

  async function carry(call: HttpCall): Promise<unknown> {
    const headers = new Headers(call.headers)
    const body = bodyOf(call, headers)
    const reply = await webFetch(call.url, { method: call.method, headers, body })
    const isJson = reply.headers.get('content-type')?.includes('application/json')
    const text = await reply.text()
    const nameOf = (name: string) =>
      isAndroid ? name.replace(/(^|-)[a-z]/g, (start) => start.toUpperCase()) : name
    return {
      status: reply.status,
      headers: Object.fromEntries([...reply.headers].map(([name, value]) => [nameOf(name), value])),
      url: reply.url,
      // The kind of answer that the page has asked for never gets here.
      data: isJson ? (isAndroid ? readByAndroid(text) : readByIos(text)) : text,
    }
  }

  async function receive({ options, ...call }: NativeCall): Promise<void> {
    if (call.pluginId !== 'CapacitorHttp') return
    const outcome = await carry(options).then(
      (data) => ({ success: true, data }),
      (failure: Error) => ({ success: false, error: { message: failure.message, code: failure.name } }),
    )
    const { fromNative } = page.Capacitor as { fromNative: (result: unknown) => void }
    fromNative(JSON.parse(JSON.stringify({ ...call, save: false, ...outcome })))
  }

  if (isAndroid) {
    page.androidBridge = { postMessage: (text: string) => void receive(JSON.parse(text) as NativeCall) }
    page.CapacitorHttpAndroidInterface = { isEnabled: () => true }
  } else {
    const postMessage = (call: unknown) => void receive(JSON.parse(JSON.stringify(call)) as NativeCall)
    page.webkit = { messageHandlers: { bridge: { postMessage } } }
    // The bridge's questions whether it is switched on. The app asks nothing in this way.
    window.prompt = (question) => String(question?.includes('"CapacitorHttp"'))
  }
}

/** For the start of the page: Capacitor's own bridge, as the phone puts it there, and what answers it. */
export function bridge(platform: BridgedPhone): string {
  const folder = { android: 'android/capacitor/src/main/assets', ios: 'ios/Capacitor/Capacitor/assets' }
  const path = `../node_modules/@capacitor/${folder[platform]}/native-bridge.js`
  const code = readFileSync(fileURLToPath(new URL(path, import.meta.url)), 'utf8')
  return `(${installNativeSide})('${platform}');${code}`
}
