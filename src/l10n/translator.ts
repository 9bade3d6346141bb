import { shallowRef } from 'vue'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { hasCatalogue, loadCatalogue, type Catalogue } from './catalogues'
import { setDateLanguage } from './dateLanguage'
import { catalogueOf, normalisedTag, ownCatalogueOf } from './languageCodes'
import { escaped, fillIn, lookUp, type Values } from './lookUp'

/** What is spoken, and where its texts are looked for, in this order. Templates that show a text follow it. */
interface Speech {
  code?: string
  catalogues: Catalogue[]
}

const classic = shallowRef<Speech>({ catalogues: [] })
const newer = shallowRef<Speech>({ catalogues: [] })

function storedLanguage(): string | null {
  try {
    return persistentStorage.get('language')
  } catch {
    return null
  }
}

/** Where the newer views look last; fixed for the whole run. */
const lastResort = storedLanguage() ?? 'es'

/** A text of the classic screens, plain: for bindings, toasts and dialogs. */
export const t = (key: string, values?: Values): string =>
  fillIn(lookUp(key, classic.value.catalogues), values)

/** The same for a place that shows markup: the catalogue's own tags work, those of the values are shown. */
export const tMarkup = (key: string, values?: Values): string => t(key, escaped(values))

/** What stands between two ways of which one is enough: "or". */
export function orWord(): string {
  const choice = new Intl.ListFormat(currentLanguage(), { type: 'disjunction' }).formatToParts(['a', 'b'])
  return choice.find(({ type }) => type === 'literal')?.value.trim() ?? ''
}

/** The catalogue that the classic screens speak from. */
export const currentLanguage = (): string | undefined => classic.value.code

/** The translator of the newer views. */
export const i18n = {
  t: (key: string): string => lookUp(key, newer.value.catalogues),
  get locale(): string {
    return newer.value.code ?? lastResort
  },
}

/** What the web view prefers, before the stored or the phone's language is known. */
export const preferredLanguage = (): string => catalogueOf(normalisedTag(navigator.language || 'en'))

let latestChoice = 0

async function speak(classicCode: string, newerCode: string): Promise<void> {
  const choice = ++latestChoice
  const load = (codes: string[]) => Promise.all([...new Set(codes)].filter(hasCatalogue).map(loadCatalogue))
  const [classicTexts, newerTexts] = await Promise.all([
    // English stands in for texts that a catalogue lacks.
    load([classicCode, 'en']),
    load([newerCode, newerCode.split('-')[0], ownCatalogueOf(newerCode) ?? lastResort, lastResort]),
  ])
  // Catalogues arrive in any order; the language chosen last is the one to speak.
  if (choice !== latestChoice) return
  classic.value = { code: classicCode, catalogues: classicTexts }
  newer.value = { code: newerCode, catalogues: newerTexts }
}

/** The one step by which a language comes into force, everywhere at once. */
export async function applyLanguage(code: string, store = false): Promise<void> {
  if (store) {
    persistentStorage.set('language', code)
    void backUpSettings()
  }
  setDateLanguage(code)
  await speak(catalogueOf(code), code)
}

/** Before the first screen: the newer views in the stored language, the classic ones in the web view's. */
export const startTranslators = (): Promise<void> => speak(preferredLanguage(), lastResort)
