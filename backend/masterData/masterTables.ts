/*
 * Builds one object that holds a list of rows under each table name. A local helper turns the word
 * tables of `codes.ts` into rows of code and name, while other lists come ready from the
 * neighbouring modules. The language picks the texts that have translations; provinces, public
 * calendars and the entries written out here don't depend on it. `now` serves only the public
 * calendars.
 */
import { inLanguage, type Words } from '../words.ts'
import * as codes from './codes.ts'
import { fileTypes } from './fileTypes.ts'
import { countries, currencies, provinces } from './places.ts'
import { processDefinitions } from './processDefinitions.ts'
import { publicCalendars } from './publicCalendars.ts'

/** Every code list of the app, by name, with its texts in the user's language. */
export function masterTables(language: string, now: Date): Record<string, Record<string, unknown>[]> {
  const rows = (table: Record<string, Words>) =>
    Object.entries(table).map(([code, name]) => ({ code, name: inLanguage(name, language) }))
  // One array serves three tables, so a change made in place under one name would show under the
  // other two.
  const places = countries(language)
  return {
    file_types: fileTypes(language),
    process_definitions: processDefinitions(language),
    absence_types_codes: [
      ...rows(codes.absenceTypes).map((row) => {
        // An absence type without a short name keeps its row as it is, with no empty `shortName`
        // field.
        const shortName = codes.absenceShortNames[row.code]
        return shortName ? { ...row, shortName: inLanguage(shortName, language) } : row
      }),
      { code: 'test_absence', name: 'Ausencia de prueba', fake: true },
    ],
    province_codes: provinces,
    country_codes: places,
    countries: places,
    nationality_codes: places,
    relationship_codes: rows(codes.relationships),
    coin_codes: currencies(language),
    expense_codes: rows(codes.expenseTypes).map((row) => ({
      ...row,
      invisible: codes.invisibleExpenseTypes.has(row.code),
    })),
    flex_payment_codes: rows(codes.flexPayments),
    flex_payment_providers: [
      {
        code: 'nidos',
        name: 'Nidos y Escuelas',
        kindergarten: [
          { code: 'nidos-01', name: 'Escuela infantil El Tobogán' },
          { code: 'nidos-02', name: 'Escuela infantil Los Gorriones' },
          { code: 'nidos-03', name: 'Escuela infantil Nuestra Señora de la Soledad' },
        ],
      },
    ],
    public_calendars: publicCalendars(now),
    sickness_leave_codes: rows(codes.sicknessLeaves),
    sickness_event_codes: rows(codes.sicknessEvents),
    sickness_leave_fit_type: rows(codes.dischargeCauses),
    allowance_codes: rows(codes.allowances),
    languages: rows(codes.languages),
  }
}
