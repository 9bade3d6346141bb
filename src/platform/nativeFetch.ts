import { Capacitor, CapacitorHttp } from '@capacitor/core'

interface FormCall {
  method: string
  headers: Record<string, string>
  body?: URLSearchParams | null
}

/** Milliseconds. By itself Android waits for ever on a dead line. */
const patience = 30_000

/**
 * `fetch` past the web view, for servers that refuse the calls of web pages, as identity providers do where they
 * expect a phone app.
 */
export async function nativeFetch(url: string, { method, headers, body }: FormCall): Promise<Response> {
  if (!Capacitor.isNativePlatform()) return fetch(url, { method, headers, body })
  const reply = await CapacitorHttp.request({
    url,
    method,
    headers,
    // Both phones want a form as a record and encode it themselves.
    data: body ? Object.fromEntries(body) : undefined,
    responseType: 'text',
    connectTimeout: patience,
    readTimeout: patience,
  })
  const text = typeof reply.data === 'string' ? reply.data : JSON.stringify(reply.data)
  return new Response(text, { status: reply.status, headers: reply.headers })
}
