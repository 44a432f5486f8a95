import {mergePersonalM3uIntoTheme} from '../catalog/mergePersonalM3uIntoTheme'
import {djb2HashLower} from '../catalog/personalPlaylistRecord'
import {getStoredPersonalM3uUrls} from '../catalog/personalPlaylistUrls'
import {log} from '../config/log'
import {perfBegin, perfEnd} from '../config/perfMarks'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'
import {enrichThemeWithSplash} from '../theme/splashTheme'
import {waitForIdleTask} from '../ui/scheduleIdleTask'
import {withPreparedCatalog} from './buildCompanyHomeTheme'
import {readCatalogLocalCache, removeCatalogLocalCache, writeCatalogLocalCache} from './catalogLocalCache'
import {ALL_MODULES} from './companyModules'
import {findKnownEntries, followReplacedLists} from './followReplacedLists'
import {type HomeLoad, type HomeMaintenance, READY} from './homeData.types'
import {readMessage} from './loadCompanyHome'

/** What the client without a company fetches of this file. */
export type PersonalHome = {
  loadPersonalHome: typeof loadPersonalHome
  showPersonalLists: typeof showPersonalLists
}

const PERSONAL_KEY = '_personal'

/** Without a company the client plays the lists that its viewer has added. */
export async function loadPersonalHome(load: HomeLoad, defaultTheme: HomeTheme): Promise<void> {
  const mark = perfBegin('home_load_personal_only')
  try {
    const storedLists = await nameStoredLists()
    const snapshot = storedLists ? await readCatalogLocalCache(PERSONAL_KEY) : null
    const {channelsCatalog, channelsList} = snapshot ?? {}
    const theme = {...defaultTheme, ...(snapshot && {channelsCatalog, channelsList})}
    load.send({
      type: 'loaded',
      content: {
        homeTheme: enrichThemeWithSplash(theme),
        companyModules: ALL_MODULES,
        homeMaintenance: READY,
        shownLists: snapshot ? (snapshot.lists ?? storedLists) : '',
      },
    })
    load.send({type: 'refreshing', isRefreshingLive: false})
    await waitForIdleTask(80)
    if (load.isAbandoned()) return
    const catalogSize = await showPersonalLists(load, defaultTheme)
    perfEnd(mark, {status: 'ok', catalogSize})
  } catch (error) {
    perfEnd(mark, {status: 'error', error: readMessage(error) || 'loadHomeThemePersonalOnly'})
    if (load.isAbandoned()) return
    log.error('loadHomeThemePersonalOnly error', error)
    const content = {homeTheme: defaultTheme, companyModules: ALL_MODULES, homeMaintenance: READY}
    load.send({type: 'loaded', content})
  } finally {
    load.send({type: 'refreshing', isRefreshingLive: false})
  }
}

/** Into the default theme, never into the one on screen: what was deleted from a list must go. */
export async function showPersonalLists(
  load: HomeLoad,
  defaultTheme: HomeTheme,
  options: {refresh?: boolean} = {},
): Promise<number> {
  const storedLists = await nameStoredLists()
  const findKnown = () => findKnownEntries(load.now().homeTheme.channelsCatalog ?? [])
  const merged = await mergePersonalM3uIntoTheme(defaultTheme, {...options, findKnown})
  const {theme, error, isIncomplete = false} = merged
  void merged.replaced?.then(async replaced => {
    await followReplacedLists(replaced)
    if (replaced.length > 0 && !load.isAbandoned()) await showPersonalLists(load, defaultTheme)
  })
  const homeTheme = enrichThemeWithSplash(await withPreparedCatalog(theme))
  if (load.isAbandoned()) return 0
  // The viewer has changed them while these were on their way.
  if ((await nameStoredLists()) !== storedLists) return showPersonalLists(load, defaultTheme, options)
  const catalog = homeTheme.channelsCatalog ?? []
  const hasContent = catalog.length > 0 || (homeTheme.channelsList ?? []).length > 0
  const isMissing = isIncomplete || (!hasContent && error !== null && error !== 'empty')
  const missing = isMissing ? 'catalog' : ''
  // While others play, a list that may never come is asked for ever less often.
  const needsPause = merged.needsPause || hasContent
  const {homeTheme: shownTheme, shownLists} = load.now()
  const shown = (shownLists === storedLists && shownTheme.channelsCatalog) || []
  const isNothingNew = hasContent
    ? isIncomplete && !options.refresh && haveSameStreams(shown, catalog)
    : error !== null
  if (isNothingNew && shown.length > 0) {
    load.send({type: 'missed', missing, needsPause})
    return shown.length
  }
  load.send({
    type: 'loaded',
    content: {
      homeTheme,
      companyModules: ALL_MODULES,
      homeMaintenance:
        hasContent || (storedLists && !error)
          ? READY
          : {...NO_LISTS, message: storedLists ? describeFailure(error) : ''},
      missing,
      shownLists: storedLists,
    },
    needsPause,
  })
  // Its addresses carry the passwords of lists that the viewer has taken away.
  if (!storedLists || catalog.length === 0) await removeCatalogLocalCache(PERSONAL_KEY)
  else {
    const options = {alreadyPrepared: true, lists: storedLists}
    await writeCatalogLocalCache(PERSONAL_KEY, catalog, homeTheme.channelsList, options)
  }
  return catalog.length
}

const haveSameStreams = (one: CatalogChannel[], other: CatalogChannel[]) =>
  one.length === other.length && one.every((entry, index) => entry.streamUrl === other[index].streamUrl)

function describeFailure(error: string | null): string {
  if (error === 'empty')
    return 'El proveedor ha enviado una lista vacía. Compruebe que su cuenta siga activa.'
  return error && error !== 'unavailable' ? error : ''
}

/** Tells whether they are still the same, without their passwords; empty when there are none. */
async function nameStoredLists() {
  const urls = await getStoredPersonalM3uUrls()
  return urls.length > 0 ? djb2HashLower(urls.join('|')) : ''
}

const NO_LISTS: HomeMaintenance = {mode: 'no_playlist', message: '', freeInstance: true}
