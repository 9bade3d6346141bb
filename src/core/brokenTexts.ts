type Fields = Record<string, unknown>

/** What companies and people tell of themselves: the screens cut, trim and compare it. */
const textFields = [
  ...['name', 'country', 'timezone'],
  ...['email', 'corporate_email', 'firstName', 'lastName', 'lastName2', 'gender', 'pin', 'observations'],
  ...['nationalId', 'socialSecurityNumber', 'bankAccount', 'phone', 'corporate_phone'],
  ...['emergency_contact_name', 'emergency_contact_phone'],
]
const addressFields = ['street', 'city', 'zipCode']

function mendFields(record: Fields, names: string[]): void {
  for (const name of names) {
    const value = record[name]
    if (typeof value === 'string' || value === undefined || value === null) continue
    // A number is a text that has lost its quotes; nothing else can be read as one.
    record[name] = typeof value === 'number' ? String(value) : undefined
  }
}

/** Brings such fields of a record that has just arrived to text, or drops them. */
export function mendTexts(record: object): void {
  mendFields(record as Fields, textFields)
  const { address } = record as { address?: unknown }
  if (typeof address === 'object' && address !== null) mendFields(address as Fields, addressFields)
}
