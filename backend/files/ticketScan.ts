import { createHash } from 'node:crypto'
import { Router } from 'express'
import { Refusal } from '../httpErrors.ts'
import { pick } from '../ids.ts'
import type { BackendState } from '../state.ts'
import { uploadedContent } from './uploads.ts'

const merchants = [
  ['Mesón El Molino', 'B12345674', 'meal_expense'],
  ['Gasolinera La Vega', 'A58818501', 'fuel_expense'],
  ['Hotel Puerta del Sol', 'B87654323', 'accomodation_expense'],
  ['Papelería Central', 'B45678912', 'office_supplies'],
]

/** Too few bytes for a picture with print on it. */
const leastToRead = 1500

/** Reads a photo of a receipt: nothing on a small one, and it refuses what is no picture. */
export function ticketScanRouter(state: BackendState): Router {
  const router = Router()
  router.post('/ticket_scan', async (request, response) => {
    const content = await uploadedContent(request)
    const isPicture = content[0] === 0xff || content.subarray(1, 4).toString() === 'PNG'
    if (!isPicture) throw new Refusal(400, { err: 'unreadable_picture' })
    if (content.length < leastToRead) return void response.json({})

    // The same receipt is always read alike.
    const receipt = createHash('md5').update(content).digest('hex')
    const [merchant, merchant_id, expense_type] = merchants[pick(receipt, merchants.length)]
    const day = new Date(state.now().getTime() - pick(`${receipt}:day`, 6) * 86_400_000)
    day.setUTCHours(0, 0, 0, 0)
    response.json({
      merchant,
      merchant_id,
      expense_type,
      invoice_id: `F-${receipt.slice(0, 6).toUpperCase()}`,
      amount: 8 + pick(`${receipt}:amount`, 9000) / 100,
      currency: 'EUR',
      startDate: day.toISOString(),
    })
  })
  return router
}
