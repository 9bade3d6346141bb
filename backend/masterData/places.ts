/**
 * Supplies provinces, countries and currencies as rows of code and name. Provinces are fixed names
 * whose place in the list makes their code, so their order is data. Country and currency names
 * come from the runtime's `Intl` data in the language asked for.
 */
const provinceNames = [
  ...['Álava', 'Albacete', 'Alicante', 'Almería', 'Ávila', 'Badajoz', 'Baleares', 'Barcelona', 'Burgos'],
  ...['Cáceres', 'Cádiz', 'Castellón', 'Ciudad Real', 'Córdoba', 'La Coruña', 'Cuenca', 'Gerona', 'Granada'],
  ...['Guadalajara', 'Guipúzcoa', 'Huelva', 'Huesca', 'Jaén', 'León', 'Lérida', 'La Rioja', 'Lugo', 'Madrid'],
  ...[
    'Málaga',
    'Murcia',
    'Navarra',
    'Orense',
    'Asturias',
    'Palencia',
    'Las Palmas',
    'Pontevedra',
    'Salamanca',
  ],
  ...['Santa Cruz de Tenerife', 'Cantabria', 'Segovia', 'Sevilla', 'Soria', 'Tarragona', 'Teruel', 'Toledo'],
  ...['Valencia', 'Valladolid', 'Vizcaya', 'Zamora', 'Zaragoza', 'Ceuta', 'Melilla'],
]

/**
 * The code is the position counted from one, in two digits: Álava at index 0 gets '01' and Madrid
 * at index 27 gets '28'. Inserting a name would shift every code after it.
 */
export const provinces = provinceNames.map((name, index) => ({
  code: String(index + 1).padStart(2, '0'),
  name,
}))

const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']
/** Codes that the runtime can name although they are no countries, or no longer. */
const noCountries = new Set(
  'AC AN BU CP CQ CS DD DG DY EA EU EZ FX HV IC NH NT QO RH SU TA TP UK UN VD XA XB YD YU ZR ZZ'.split(' '),
)

/** Every country that the runtime knows, named and sorted in the language. */
export function countries(language: string): { code: string; name: string }[] {
  // With `fallback: 'none'` an unknown code has no name, which is how the 676 letter pairs are cut
  // down to regions.
  const names = new Intl.DisplayNames(language, { type: 'region', fallback: 'none' })
  // A plain string comparison would put names with an accented first letter after Z.
  const byAlphabet = new Intl.Collator(language).compare
  return letters
    .flatMap((first) => letters.map((second) => first + second))
    .filter((code) => !noCountries.has(code))
    .flatMap((code) => {
      const name = names.of(code)
      return name ? [{ code, name }] : []
    })
    .sort((one, other) => byAlphabet(one.name, other.name))
}

export function currencies(language: string): { code: string; name: string; symbol: string }[] {
  const names = new Intl.DisplayNames(language, { type: 'currency' })
  const symbols = { EUR: '€', USD: '$', GBP: '£', CHF: 'CHF', MXN: 'MX$', JPY: '¥', SEK: 'kr', PLN: 'zł' }
  return Object.entries(symbols).map(([code, symbol]) => ({ code, name: names.of(code) ?? code, symbol }))
}
