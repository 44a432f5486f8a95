import {keyValueStore} from '../platform/keyValueStore'
import {parseTvClientJwtSub} from './tvClientJwt'

/** Whose watch history this is. Where viewers don't log in, all of a company's are one. */
export function nameViewer(companyKey: string, tvJwt: string): string {
  return companyKey && `${companyKey}:${parseTvClientJwtSub(tvJwt)}`
}

/** A record without it was kept before this app told viewers apart. */
const MARK = {isOneViewers: true}

export const keepViewerRecord = (key: string, record: object): boolean =>
  keyValueStore.set(key, JSON.stringify({...record, ...MARK}))

/**
 * The store's key for what belongs to a viewer: the next one on the device must not find it. What was kept before
 * viewers were told apart, by this app or by their company, goes to the first who comes. What is kept while a company
 * asks nobody for a login any more ends with that time.
 */
export function claimViewerRecord(baseKey: string, viewer: string): string {
  if (!viewer) return baseKey
  const key = `${baseKey}:${viewer}`
  const company = viewer.slice(0, viewer.indexOf(':') + 1)
  const companyRecord = `${baseKey}:${company}`
  // Whoever has watched nothing yet has been here, too.
  const visit = `tovix_tv_viewer_v1:${viewer}`
  if (viewer !== company && keyValueStore.get(visit) === null) keyValueStore.set(visit, '1')
  const isOver = () => keyValueStore.get(key) !== null || hasOtherViewers(company, viewer)
  if (key !== companyRecord && keyValueStore.get(companyRecord) !== null && isOver()) {
    keyValueStore.remove(companyRecord)
  }
  // By now the base key belongs to whoever watches their own lists, without a company.
  const isOwnLists = keyValueStore.get(baseKey)?.includes(JSON.stringify(MARK).slice(1, -1))
  const names = isOwnLists ? [key, companyRecord] : [key, companyRecord, baseKey]
  const found = names.find(name => keyValueStore.get(name) !== null)
  if (found && found !== key && keyValueStore.set(key, keyValueStore.get(found) ?? '')) {
    keyValueStore.remove(found)
  }
  return key
}

const hasOtherViewers = (company: string, viewer: string) =>
  keyValueStore.keys().some(name => {
    const owner = name.slice(name.indexOf(':') + 1)
    return owner.startsWith(company) && owner !== company && owner !== viewer
  })
