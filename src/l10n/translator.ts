import { createInstance, type i18n as Translator } from 'i18next'
import { shallowRef } from 'vue'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { hasCatalogue, loadCatalogue } from './catalogues'
import { setDateLanguage } from './dateLanguage'
import { catalogueOf, normalisedTag } from './languageCodes'

type Values = Record<string, string | number | undefined>

/** Templates that show a text read this, and so follow every change of language. */
const languageChanges = shallowRef(0)

function createTranslator(fallbackLng: string | ((code: string) => string[])): Translator {
  const translator = createInstance()
  void translator.init({
    lng: 'none',
    resources: {},
    fallbackLng,
    load: 'currentOnly',
    initAsync: false,
    nsSeparator: false,
    contextSeparator: '\u0000',
    returnEmptyString: true,
    showSupportNotice: false,
    interpolation: { escapeValue: false },
  })
  return translator
}

const classic = createTranslator('en')

function storedLanguage(): string | null {
  try {
    return persistentStorage.get('language')
  } catch {
    return null
  }
}

/** Where the newer views look last; fixed for the whole run. */
const lastResort = storedLanguage() ?? 'es'
const languagePart = (code: string) => code.split('-')[0]
const newer = createTranslator((code) => [languagePart(code), lastResort])

async function speak(translator: Translator, code: string, catalogues: string[]): Promise<void> {
  const available = [...new Set(catalogues)].filter(hasCatalogue)
  const texts = await Promise.all(available.map(loadCatalogue))
  available.forEach((name, index) => translator.addResourceBundle(name, 'translation', texts[index]))
  await translator.changeLanguage(code)
  languageChanges.value++
}

const markup = { interpolation: { escapeValue: true } }

/** A text of the classic screens, plain: for bindings, toasts and dialogs. */
export function t(key: string, values?: Values): string {
  void languageChanges.value
  return classic.t(key, values ?? {})
}

/** The same for a place that shows markup: the catalogue's own tags work, those of the values are shown. */
export function tMarkup(key: string, values?: Values): string {
  void languageChanges.value
  return classic.t(key, { ...values, ...markup })
}

/** The catalogue that the classic screens speak from. */
export function currentLanguage(): string | undefined {
  void languageChanges.value
  return classic.language === 'none' ? undefined : classic.language
}

/** The translator of the newer views. */
export const i18n = {
  t(key: string): string {
    void languageChanges.value
    return newer.t(key)
  },
  get locale(): string {
    void languageChanges.value
    return newer.language === 'none' ? lastResort : newer.language
  },
}

/** What the web view prefers, before the stored or the phone's language is known. */
export const preferredLanguage = (): string => catalogueOf(normalisedTag(navigator.language || 'en'))

let latestChoice = 0

/** The one step by which a language comes into force, everywhere at once. */
export async function applyLanguage(code: string, store = false): Promise<void> {
  const choice = ++latestChoice
  if (store) {
    persistentStorage.set('language', code)
    void backUpSettings()
  }
  setDateLanguage(code)
  const key = catalogueOf(code)
  // English stands in for texts that a catalogue lacks.
  await Promise.all([key, 'en', code, languagePart(code), lastResort].filter(hasCatalogue).map(loadCatalogue))
  // Catalogues arrive in any order; the language chosen last is the one to speak.
  if (choice !== latestChoice) return
  await Promise.all([
    speak(classic, key, [key, 'en']),
    speak(newer, code, [code, languagePart(code), lastResort]),
  ])
}

/** Before the first screen: the newer views in the stored language, the classic ones in the web view's. */
export async function startTranslators(): Promise<void> {
  const key = preferredLanguage()
  await Promise.all([
    speak(classic, key, [key, 'en']),
    speak(newer, lastResort, [lastResort, languagePart(lastResort)]),
  ])
}
