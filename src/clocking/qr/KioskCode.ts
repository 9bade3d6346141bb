import type { AxiosInstance } from 'axios'
import { ref, shallowRef } from 'vue'
import { renderSVG } from 'uqr'
import { httpEndpoint } from '@/core/backendAddress'
import { CallFailure } from '@/core/CallFailure'
import { refusePage } from '@/core/resourceProtocol'
import { rootScope } from '@/core/rootScope'

const SECONDS = 10
/** Ten minutes; then whoever left the phone lying keeps the last code. */
const REFRESHES = 60

/** The text that the kiosk reads; "qv" tells it whose code it is. */
const payloadOf = (code: unknown) => JSON.stringify({ t: 'qv', c: code })

const pictureOf = (text: string) => `data:image/svg+xml,${encodeURIComponent(renderSVG(text, { border: 2 }))}`

/** The code with which the employee clocks at the company's kiosk, renewed for as long as it is shown. */
export function KioskCode(client: AxiosInstance) {
  const picture = shallowRef<string>()
  const hasFailed = ref(false)
  let timer: ReturnType<typeof setInterval> | undefined

  async function fetchCode(): Promise<void> {
    hasFailed.value = false
    try {
      const { data } = await client.get<unknown>(`${httpEndpoint()}/qr_kiosk`, {
        params: { companies_id: rootScope.company?._id, mobile: true },
      })
      refusePage(data)
      if (!data) throw new CallFailure('nonsense')
      picture.value = pictureOf(payloadOf(data))
    } catch (failure) {
      console.log('Error retrieving QR kiosk data:', failure)
      hasFailed.value = true
    }
  }

  function stop(): void {
    clearInterval(timer)
    timer = undefined
  }

  function start(): void {
    if (timer) return
    void fetchCode()
    // Companies that never chose have codes that change.
    if ((rootScope.company?.parametrization.dynamic_qr ?? true) === false) return
    let refreshes = 0
    timer = setInterval(() => {
      refreshes++
      if (refreshes > REFRESHES) stop()
      else void fetchCode()
    }, SECONDS * 1000)
  }

  return { picture, hasFailed, fetchCode, start, stop }
}
export type KioskCode = ReturnType<typeof KioskCode>
