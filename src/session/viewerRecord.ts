import {keyValueStore} from '../platform/keyValueStore'
import {parseTvClientJwtSub} from './tvClientJwt'

/** Whose watch history this is; empty where viewers don't log in. */
export function nameViewer(companyKey: string, tvJwt: string): string {
  return tvJwt ? `${companyKey.trim()}:${parseTvClientJwtSub(tvJwt)}` : ''
}

/**
 * The store's key for what belongs to a viewer: the next one on the device must not find it. What was kept before
 * viewers were told apart goes to the first who logs in.
 */
export function claimViewerRecord(baseKey: string, viewer: string): string {
  if (!viewer) return baseKey
  const key = `${baseKey}:${viewer}`
  const unclaimed = keyValueStore.get(key) === null ? keyValueStore.get(baseKey) : null
  if (unclaimed !== null && keyValueStore.set(key, unclaimed)) keyValueStore.remove(baseKey)
  return key
}
