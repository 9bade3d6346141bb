/*
 * Looks up extra employee fields, written by hand for a few logins, and gives back an empty object
 * for everybody else.
 */
import { madrid } from '../clock.ts'

/** What only some people's records hold. */
export function personalNotesOf(email: string, now: Date): Record<string, unknown> {
  // Only the part before the @ counts, so the same login under another company's domain would get
  // the same notes.
  const [login] = email.split('@')
  const notes: Record<string, Record<string, unknown> | undefined> = {
    'ana.ruiz': {
      corporate_phone: '910555012',
      observations:
        '<p>Formada en <strong>primeros auxilios</strong>.</p><p>Llave del laboratorio n.º 7.</p>',
      fiscal: {
        irpf: {
          family_situation: { married_less_than_situation: true, partner_nif: '12345678Z' },
          mobility_situation: { mobility_situation: true, date: madrid(`${now.getUTCFullYear() - 1}-03-01`) },
        },
      },
    },
    'hugo.santos': {
      corporate_phone: '910555034',
      fiscal: {
        irpf: {
          family_situation: { other_situation: true },
          pension_situation: { foods_pension_situation: true, foods_pension_amount: 2400 },
        },
      },
    },
    // Nothing is known of her yet.
    'lucia.vidal': {
      address: undefined,
      emergency_contact_name: undefined,
      emergency_contact_phone: undefined,
    },
  }
  // Fields set to undefined are still keys: spreading such an object over another blanks those
  // fields there.
  return notes[login] ?? {}
}
