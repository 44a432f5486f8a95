import {dictionaryEn} from '../dictionaryEn'
import {dictionaryEs} from '../dictionaryEs'
import {useI18n} from '../LanguageProvider'
import {type KeysOf, type TextParams, translate} from '../translate'
import {officeDictionaryEn} from './officeDictionaryEn'
import {officeDictionaryEs} from './officeDictionaryEs'

const dictionaries = {
  es: {...dictionaryEs, ...officeDictionaryEs},
  en: {...dictionaryEn, ...officeDictionaryEn},
}

/** Names a text of the back offices, or one that they share with viewers. */
export type OfficeTextKey = KeysOf<typeof dictionaries.es>
export type OfficeI18n = {t: (key: OfficeTextKey, params?: TextParams) => string}

export function useOfficeI18n(): OfficeI18n {
  const {language} = useI18n()
  return {t: (key, params) => translate(language, key, params, dictionaries)}
}
