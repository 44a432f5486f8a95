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

const storageKey = (companyKey: string) => `tovix_company_look_v1:${companyKey.trim()}`

/** A picture inside a text fits only when it is small: browsers keep 5 MB in all. */
const LONGEST_TEXT = 100_000

export function rememberCompanyLook(companyKey: string, stored: StoredCompanyLook): void {
  if (!companyKey.trim()) return
  const {channelsCatalog, channelsList, epgPrograms, ...look} = stored.look
  const text = JSON.stringify({...stored, look}, (name, value) => {
    // The lists' addresses carry the provider's passwords.
    const isSecret = /url/i.test(name) && /iptv|epg|channel|canales/i.test(name)
    return isSecret || (typeof value === 'string' && value.length > LONGEST_TEXT) ? undefined : value
  })
  keyValueStore.set(storageKey(companyKey), text)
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
