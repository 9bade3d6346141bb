/*
 * Builds already decided requests for the people of miravalle who have not left. For each person
 * and position, draws from pick choose a day, a template in everyday and the values that fill it,
 * and then a status and a two-step history are joined to the result. requestRecords in requests.ts
 * appends the list to its own samples and turns both into stored records.
 */
import { madrid, workingDay } from '../clock.ts'
import { pick } from '../ids.ts'
import type { RequestSample } from './requestSample.ts'
import { emailOf, roster, teams } from './roster.ts'

/** What people ask for all the time, in a way that changes nobody's holidays or hours. */
const everyday: ((day: string, chance: (limit: number) => number) => Omit<RequestSample, 'owner'>)[] = [
  (startDate, chance) => ({
    type: 'expense',
    subtype: 'ticket',
    data: {
      startDate,
      currency: 'EUR',
      ...[
        { expense_type: 'taxi_expense', merchant: 'Radio Taxi' },
        { expense_type: 'meal_expense', merchant: 'Casa Remedios' },
        { expense_type: 'parking_expense', merchant: 'Parking Estación Sur' },
        { expense_type: 'displacement_expense', merchant: 'Estación de Atocha' },
      ][chance(4)],
      amount: 8 + chance(9000) / 100,
    },
  }),
  (startDate, chance) => {
    const mileage = 20 + chance(180)
    // The amount is rounded to cents as text and turned back into a number: 120 km at 0.26 gives
    // 31.2.
    return {
      type: 'expense',
      subtype: 'mileage',
      data: {
        startDate,
        mileage,
        amount_per_km: 0.26,
        amount: Number((mileage * 0.26).toFixed(2)),
        currency: 'EUR',
        expense_type: 'mileage_expense',
      },
    }
  },
  (day) => ({
    type: 'remoting',
    data: { startDate: day, endDate: day },
    more: { remotingType: 'days' },
  }),
  (startDate, chance) => ({
    type: 'question_and_answer',
    data: {
      startDate,
      question: [
        '¿Dónde descargo el certificado de retenciones?',
        '¿Puedo cambiar la cuenta de la nómina a mitad de mes?',
        '¿Cuántos días quedan para pedir el seguro médico?',
      ][chance(3)],
      answer: 'Te lo hemos enviado por correo.',
    },
  }),
]

const steps = { done: 'close', rejected: 'reject', canceled: 'cancel' }

const firstDay = 24
/**
 * Also the limit of the random part of the day, so the ranges never overlap: request 0 lies 24 to
 * 40 days back, request 1 lies 41 to 57.
 */
const daysApart = 17
const requestsEach = 9

/** A year of decided requests, so that an inbox has a past and a manager's has several pages. */
export function pastRequests(now: Date): RequestSample[] {
  return roster
    .filter(({ company, hasLeft, job }) => company === 'miravalle' && !hasLeft && job !== 'Consejera')
    .flatMap(({ email, team }) =>
      Array.from({ length: requestsEach }, (_, index) => {
        // Within one request, the limit is all that tells two draws apart in the key.
        const chance = (limit: number) => pick(`${email}:past:${index}:${limit}`, limit)
        const day = workingDay(now, -firstDay - index * daysApart - chance(daysApart))
        // more is taken out so that its fields, such as remotingType, can be merged with the
        // history below.
        const { more, ...sample } = everyday[chance(everyday.length)](madrid(day), chance)
        // Draw 0 rejects and 1 cancels; 2 to 11 fall outside the list and become done.
        const status = (['rejected', 'canceled'] as const)[chance(12)] ?? 'done'
        // Someone without a team, such as gonzalo.arrieta, has no leader and decides on his own
        // request.
        const decider = team ? emailOf('miravalle', teams.miravalle[team].leader) : email
        const bpm_history = [
          { ts: madrid(day, '09:20'), by: email, action: { name: 'create' } },
          {
            ts: madrid(day, '13:45'),
            by: status === 'canceled' ? email : decider,
            action: { name: steps[status] },
          },
        ]
        return { owner: email, status, ...sample, more: { ...more, bpm_history } }
      }),
    )
}
