/** Catalogues are files of their own: only the languages in use are read. */
const addresses = import.meta.glob<string>('./catalogues/*.json', {
  query: '?url',
  import: 'default',
  eager: true,
})

export interface Catalogue {
  [segment: string]: string | Catalogue
}

const codeOf = (file: string) => file.slice(file.lastIndexOf('/') + 1, -'.json'.length)

const addressByCode = new Map(Object.entries(addresses).map(([file, address]) => [codeOf(file), address]))

const loaded = new Map<string, Promise<Catalogue>>()

export const hasCatalogue = (code: string): boolean => addressByCode.has(code)

export function loadCatalogue(code: string): Promise<Catalogue> {
  let catalogue = loaded.get(code)
  if (!catalogue) {
    catalogue = read(code)
    loaded.set(code, catalogue)
    // A file that could not be read is tried again the next time.
    catalogue.catch(() => loaded.delete(code))
  }
  return catalogue
}

async function read(code: string): Promise<Catalogue> {
  const reply = await fetch(new URL(addressByCode.get(code)!, document.baseURI))
  if (!reply.ok) throw new Error(`The texts for "${code}" could not be read`)
  return (await reply.json()) as Catalogue
}

/** Hands over a catalogue that is at hand already, as in tests. */
export function provideCatalogue(code: string, catalogue: Catalogue): void {
  loaded.set(code, Promise.resolve(catalogue))
}
