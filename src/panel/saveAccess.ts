import {pickChanges} from '../ui/form/pickChanges'
import {type ClientAuthConfig, fetchClientAuthConfig, setClientAuthConfig} from './accessMode'

type Access = Pick<ClientAuthConfig, 'authMode' | 'whitelistEnabled' | 'blacklistEnabled'>

const isListOn = ({whitelistEnabled, blacklistEnabled}: Access) =>
  Boolean(whitelistEnabled || blacklistEnabled)

const readMode = (access: Access | null) => access?.authMode?.trim().toLowerCase()

/**
 * What a press makes of the newest access. Null where others have changed it so that the press would do something else
 * than the page promised: with both lists off everybody gets in.
 */
export function mergeAccess(shown: Access | null, pressed: Access, newest: Access | null) {
  if (readMode(newest) !== readMode(shown)) return null
  const change = pickChanges(shown ?? {}, pressed)
  const merged = {...newest, ...change}
  const authMode = readMode(merged) ?? 'login'
  const hasLists = authMode === 'whitelist'
  if (hasLists && !isListOn(merged) && isListOn({...shown, ...change})) return null
  return {
    authMode,
    whitelistEnabled: hasLists && Boolean(merged.whitelistEnabled),
    blacklistEnabled: hasLists && Boolean(merged.blacklistEnabled),
  }
}

/** Title and text for who pressed then. */
export const ACCESS_OUTDATED = [
  'El acceso ya había cambiado',
  'Se modificó desde otro equipo o pestaña, así que no se guardó nada. Revise cómo está ahora y, si hace falta, vuelva a pulsar.',
] as const

type AccessPress = {
  clientKey: string
  /** Left out where nobody could read it yet. */
  shown?: Access | null
  pressed: Access
}

/** Sends nothing where the access isn't any more what the page showed, and answers how it is now. */
export async function saveAccess({clientKey, shown, pressed}: AccessPress) {
  const newest = shown === null ? null : await fetchClientAuthConfig(clientKey, {asksAnew: true})
  const access = mergeAccess(shown === undefined ? newest : shown, pressed, newest)
  if (!access) return {isOutdated: true, config: newest}
  return {isOutdated: false, config: await setClientAuthConfig({clientKey, ...access})}
}
