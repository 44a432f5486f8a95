import {keyValueStore} from '../platform/keyValueStore'
import type {HomeTheme, ModuleSwitches} from './homeTheme'
import {keepReadableTheme} from './keepReadable'
import {isRecord, readJsonRecord} from './readValue'

/** What a company's home was like the last time, without its catalog: small enough to be there at once. */
export type StoredCompanyLook = {
  look: HomeTheme
  modules: ModuleSwitches
  maintenanceModeActive: boolean
}

const KEY_PREFIX = 'tovix_company_look_v1:'
const storageKey = (companyKey: string) => KEY_PREFIX + companyKey.trim()

/** A picture inside a text fits only when it is small: browsers keep 5 MB in all. */
const LONGEST_TEXT = 100_000

export function rememberCompanyLook(companyKey: string, stored: StoredCompanyLook): void {
  if (!companyKey.trim()) return
  const {channelsCatalog, channelsList, epgPrograms, ...look} = stored.look
  keyValueStore.set(storageKey(companyKey), toText({...stored, look}))
  forgetOlderSecrets()
}

function toText(stored: object): string {
  return JSON.stringify(stored, (name, value) => {
    // The addresses of lists and channels carry the provider's passwords.
    const isSecret =
      name === 'liveCategoriesJson' || (/url/i.test(name) && /iptv|epg|channel|canales/i.test(name))
    return isSecret || (typeof value === 'string' && value.length > LONGEST_TEXT) ? undefined : value
  })
}

/** Earlier versions kept the live categories, of whatever company was open here. */
function forgetOlderSecrets() {
  for (const key of keyValueStore.keys().filter(name => name.startsWith(KEY_PREFIX))) {
    const text = keyValueStore.get(key)
    if (text?.includes('liveCategoriesJson')) keyValueStore.set(key, toText(readJsonRecord(text) ?? {}))
  }
}

export function recallCompanyLook(companyKey: string): StoredCompanyLook | null {
  const stored = readJsonRecord(keyValueStore.get(storageKey(companyKey)))
  if (!stored || !isRecord(stored.look) || !isRecord(stored.modules)) return null
  return {
    look: keepReadableTheme<HomeTheme>(stored.look)!,
    modules: stored.modules,
    maintenanceModeActive: stored.maintenanceModeActive === true,
  }
}
