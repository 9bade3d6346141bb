/*
 * Gives a few sample people relatives and benefits, and everybody else two empty lists. Two small
 * helpers fill in the usual values, and a table by login name holds the cases. It is built anew on
 * each call, because its dates depend on now.
 */
import { dayFrom, madrid } from '../clock.ts'
import { settingId } from './ids.ts'

/**
 * employeeRecord spreads this into the employee, so both names become fields of that record.
 */
interface Benefits {
  holders: Record<string, unknown>[]
  incidences: Record<string, unknown>[]
}

/** Their relatives, and what they take in place of salary. */
export function benefitsOf(email: string, now: Date): Benefits {
  const [login] = email.split('@')
  // Expects two surnames with one space between them: 'Campos Ruiz' is split into Campos and Ruiz.
  // What is passed in more comes last and can turn the child into another relative.
  const child = (firstName: string, surnames: string, years: number, more = {}) => ({
    _id: settingId(`holder:${login}:${firstName}`),
    firstName,
    lastName: surnames.split(' ')[0],
    lastName2: surnames.split(' ')[1],
    birthdayDate: madrid(`${now.getUTCFullYear() - years}-04-12`),
    relationShip: 'children',
    disability: 'none',
    ...more,
  })
  // The id is formed like that of the product in the common settings, so the code must be the same
  // in both places.
  const product = (code: string, amount: number, from: string, more = {}) => ({
    type: 'flex_payment',
    subtype: code,
    subtype_id: settingId(`flex:${code}`),
    start: madrid(from),
    amount,
    ...more,
  })
  const lastYear = `${now.getUTCFullYear() - 1}-09-01`
  // The first restaurant amount ends on the day on which the next begins, 20 days from now: 120
  // until then, 150 after.
  const known: Record<string, Benefits | undefined> = {
    'ana.ruiz': {
      holders: [
        child('Leo', 'Campos Ruiz', 2),
        child('Vera', 'Campos Ruiz', 4),
        child('Andrés', 'Campos Ruiz', 30, {
          relationShip: 'father_mother',
          deleteDate: madrid(dayFrom(now, -90)),
        }),
      ],
      incidences: [
        product('restaurant_check', 120, lastYear, { end: madrid(dayFrom(now, 20)) }),
        product('restaurant_check', 150, dayFrom(now, 20)),
      ],
    },
    'lucia.vidal': {
      holders: [child('Martina', 'Mora Vidal', 1)],
      incidences: [
        product('health_insurance', 41.67, lastYear),
        product('nursery_check', 300, lastYear, {
          holders: [
            { _id: settingId('holder:lucia.vidal:Martina'), amount: 300, kindergarten_code: 'nidos-02' },
          ],
        }),
      ],
    },
    'maria.fernandez': { holders: [child('Bruno', 'Rey Fernández', 2)], incidences: [] },
  }
  return known[login] ?? { holders: [], incidences: [] }
}
