import {dictionaryEn} from './dictionaryEn'
import {dictionaryEs} from './dictionaryEs'

export type TextsOf<Group> = {[Key in keyof Group]: Group[Key] extends string ? string : TextsOf<Group[Key]>}

export type KeysOf<Group, Path extends string = ''> = {
  [Name in keyof Group & string]: Group[Name] extends string
    ? `${Path}${Name}`
    : KeysOf<Group[Name], `${Path}${Name}.`>
}[keyof Group & string]

/** Names a text of the viewers' dictionaries, such as `tv.home.welcome`. */
export type TextKey = KeysOf<typeof dictionaryEs>

export type I18nDictionary = TextsOf<typeof dictionaryEs>
export type Language = 'es' | 'en'
export type TextParams = Record<string, string | number | null | undefined>

const viewerDictionaries: Record<Language, I18nDictionary> = {es: dictionaryEs, en: dictionaryEn}

export function translate(
  language: Language,
  key: string,
  params?: TextParams,
  dictionaries: Record<Language, object> = viewerDictionaries,
): string {
  const entry = findEntry(dictionaries[language], key) ?? findEntry(dictionaries.es, key) ?? key
  return typeof entry === 'string' ? fillText(entry, params) : key
}

function findEntry(dictionary: object, key: string) {
  let entry: unknown = dictionary
  for (const segment of key.split('.')) {
    if (typeof entry !== 'object' || !entry || !Object.hasOwn(entry, segment)) return undefined
    entry = (entry as Record<string, unknown>)[segment]
  }
  return entry
}

function fillText(text: string, params?: TextParams) {
  if (!params || typeof params !== 'object') return text
  return Object.entries(params).reduce(
    // A function keeps "$&" in a value from being read as a pattern.
    (filled, [name, value]) => filled.replaceAll(`{{${name}}}`, () => String(value ?? '')),
    text,
  )
}
