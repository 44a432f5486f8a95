/*
 * Holds the chosen language for all components below it and gives them a translate function bound
 * to it. The choice is read from the key-value store at the first draw. A change goes through
 * `setLanguage`, which updates the state, and so the texts, and then writes the store.
 */
import {createContext, type ReactNode, useContext, useState} from 'react'
import {keyValueStore} from '../platform/keyValueStore'
import {type Language, type TextKey, type TextParams, translate} from './translate'

const STORAGE_KEY = 'tovix_app_language'

export type I18nContext = {
  language: Language
  /** Whether the stored choice has been read. */
  ready: boolean
  /** "en" selects English, any other value Spanish. */
  setLanguage: (language: string) => Promise<void>
  toggleLanguage: () => Promise<void>
  t: (key: TextKey, params?: TextParams) => string
  isEs: boolean
  isEn: boolean
}

/**
 * Undefined marks a missing provider: `useI18n` throws on it, while `useI18nOptional` hands it on
 * to the caller.
 */
const Context = createContext<I18nContext | undefined>(undefined)

export function LanguageProvider({children}: {children: ReactNode}) {
  // As a function, the store is read at the first draw only. The read is synchronous, so no text
  // shows in the wrong language first, and `ready` can be true from the start.
  const [language, setCurrent] = useState(() => readLanguage(keyValueStore.get(STORAGE_KEY)))

  const setLanguage = async (choice: string) => {
    // Narrowed before both uses, so the store gets "en" or "es" whatever the caller passed.
    const next = readLanguage(choice)
    setCurrent(next)
    keyValueStore.set(STORAGE_KEY, next)
  }
  const value: I18nContext = {
    language,
    ready: true,
    setLanguage,
    toggleLanguage: () => setLanguage(language === 'es' ? 'en' : 'es'),
    t: (key, params) => translate(language, key, params),
    isEs: language === 'es',
    isEn: language === 'en',
  }
  return <Context value={value}>{children}</Context>
}

export function useI18n(): I18nContext {
  const context = useContext(Context)
  if (!context) throw new Error('useI18n must be used within LanguageProvider')
  return context
}

export function useI18nOptional(): I18nContext | undefined {
  return useContext(Context)
}

/**
 * Takes an empty store (null) as well as unknown codes, and both give Spanish.
 */
function readLanguage(value: string | null): Language {
  return value === 'en' ? 'en' : 'es'
}
