import {log} from '../config/log'
import {perfBegin, perfEnd} from '../config/perfMarks'
import {readAge} from '../platform/readAge'
import {readUptime} from '../platform/readUptime'
import {recallCompanyLook} from '../theme/companyLook'
import type {HomeTheme} from '../theme/homeTheme'
import {enrichThemeWithSplash} from '../theme/splashTheme'
import {waitForIdleTask} from '../ui/scheduleIdleTask'
import {mergeCompanyThemeFromPayload, withoutPreviewModules} from './buildCompanyHomeTheme'
import {CATALOG_LOCAL_CACHE_TTL_MS} from './catalogLocalCache'
import {type CompanyModules, toCompanyModules} from './companyModules'
import {type HomeData, LOADING, READY} from './homeData.types'
import {
  type CompanyLoad,
  checkCompanyStatus,
  confirmSnapshot,
  loadCompanyHome,
  readMessage,
  renewSnapshot,
  showProgrammeGuide,
  syncCompanyCatalogFromNetwork,
} from './loadCompanyHome'
import type {PersonalHome} from './loadPersonalHome'
import {type HomeEvent, nextHomeData} from './nextHomeData'
import {LONG_SLEEP_MS} from './useRetryWhile'
import {buildAwaitedCompanyTheme} from './webStartState'

export type HomeDefaults = {
  defaultTheme: HomeTheme
  defaultModules: CompanyModules
  /** Whoever has a company never needs this code. */
  fetchPersonalHome: () => Promise<PersonalHome>
}
type HomeToOpen = Pick<CompanyLoad, 'companyKey' | 'syncAppearance' | 'readDraft'>

/** The company's look and modules of the last time: the home needs no more to be drawn. */
function recallHome(companyKey: string) {
  const known = recallCompanyLook(companyKey)
  if (!known) return undefined
  return {
    homeTheme: mergeCompanyThemeFromPayload(known.look, null, companyKey),
    companyModules: toCompanyModules(known.modules),
    homeMaintenance: READY,
    maintenanceModeActive: known.maintenanceModeActive,
  }
}

/** Loads the home's data, asks for them anew, and tells whoever listens what `nextHomeData` made of the answers. */
export class HomeDataStore {
  readonly #defaults: HomeDefaults
  #data: HomeData
  #listeners = new Set<() => void>()
  #load: CompanyLoad | null = null
  #refresh: Promise<void> | undefined
  #askedAt = 0

  /** The first company is known before its home is opened, so that its first picture is the home. */
  constructor(
    defaults: HomeDefaults & {initialTheme?: HomeTheme | null; isHome: boolean; companyKey: string},
  ) {
    this.#defaults = defaults
    const lastTime = defaults.isHome && defaults.companyKey ? recallHome(defaults.companyKey) : undefined
    this.#data = {
      companyKey: lastTime ? defaults.companyKey : null,
      homeTheme: enrichThemeWithSplash(defaults.initialTheme ?? defaults.defaultTheme),
      companyModules: defaults.defaultModules,
      homeMaintenance: LOADING,
      maintenanceModeActive: false,
      isRefreshingLive: defaults.isHome,
      catalogSavedAt: 0,
      missing: '',
      retryAfterMs: 0,
      shownLists: '',
      guideDueAt: 0,
      isGuideMissing: false,
      ...lastTime,
    }
  }

  subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }
  getData = () => this.#data

  #send = (event: HomeEvent) => {
    this.#data = nextHomeData(this.#data, event, Date.now())
    for (const listener of [...this.#listeners]) listener()
  }

  leave() {
    const {defaultTheme, defaultModules} = this.#defaults
    this.#send({type: 'left', homeTheme: defaultTheme, companyModules: defaultModules})
  }

  awaitCompany() {
    this.#send({type: 'companyAwaited'})
  }

  /** Answers the function that abandons it. */
  open(home: HomeToOpen) {
    const {companyKey} = home
    const load: CompanyLoad = {
      ...home,
      isAbandoned: () => this.#load !== load,
      now: this.getData,
      send: event => {
        if (this.#load === load) this.#send(event)
      },
    }
    this.#load = load
    this.#refresh = undefined
    this.#askedAt = readUptime()
    const {defaultTheme} = this.#defaults
    const awaitedTheme = companyKey ? buildAwaitedCompanyTheme(companyKey) : defaultTheme
    const lastTime = this.#data.companyKey === companyKey ? undefined : recallHome(companyKey)
    this.#send({type: 'opened', companyKey, awaitedTheme, lastTime})
    void (companyKey ? this.#loadCompany(load) : this.#loadPersonal(load))
    return () => {
      this.#load = null
    }
  }

  async #loadCompany(load: CompanyLoad) {
    // A home that is known from the last time is drawn first: reading 50,000 entries would hold it up.
    if (this.#data.homeMaintenance.mode === 'ready') await waitForIdleTask(1000)
    if (!load.isAbandoned()) await loadCompanyHome(load)
  }

  async #loadPersonal(load: CompanyLoad) {
    const {defaultTheme, fetchPersonalHome} = this.#defaults
    const personalHome = await fetchPersonalHome().catch(() => undefined)
    if (load.isAbandoned()) return
    if (personalHome) await personalHome.loadPersonalHome(load, defaultTheme)
    else load.send({type: 'missed', missing: 'home'})
  }

  async #showPersonalLists(load: CompanyLoad, options?: {refresh: boolean}) {
    const {defaultTheme, fetchPersonalHome} = this.#defaults
    const {showPersonalLists} = await fetchPersonalHome()
    await showPersonalLists(load, defaultTheme, options)
  }

  /** Asks again for what the backend has failed to give. */
  retry = () => {
    const load = this.#load
    const {missing} = this.#data
    if (!load || !missing) return
    if (missing === 'home') return void this.open(load)
    this.#send({type: 'missed', missing: ''})
    if (!load.companyKey) void this.#showPersonalLists(load)
    else void (missing === 'status' ? confirmSnapshot(load) : renewSnapshot(load))
  }

  /** Who is let in only now finds the company's home, not what stood for it while it had none. */
  enter = () => {
    const load = this.#load
    if (!load?.companyKey || this.#data.catalogSavedAt > 0) return
    this.leave()
    this.open(load)
  }

  beginAnew = () => this.#send({type: 'begunAnew'})

  /** A box that only sleeps never starts anew: coming back to it after a while is its start. */
  wake = () => {
    const load = this.#load
    const {missing, catalogSavedAt} = this.#data
    const hasSlept = readUptime() - this.#askedAt > LONG_SLEEP_MS
    if (!hasSlept || !load?.companyKey || missing) return
    this.#askedAt = readUptime()
    const isOld = readAge(catalogSavedAt) > CATALOG_LOCAL_CACHE_TTL_MS
    void (isOld ? renewSnapshot(load) : confirmSnapshot(load))
  }

  renewGuide = () => {
    if (this.#load?.companyKey) void showProgrammeGuide(this.#load)
  }

  checkStatus = () => {
    if (this.#load?.companyKey) void checkCompanyStatus(this.#load)
  }

  showDraft = () => {
    const draft = this.#load?.readDraft()
    if (draft) this.#send({type: 'lookTold', look: withoutPreviewModules(draft)})
  }

  /** Shows the viewer's lists as they are stored by now; what has been read of them is not downloaded again. */
  showStoredLists = async () => {
    const load = this.#load
    this.beginAnew()
    if (load && !load.companyKey) await this.#showPersonalLists(load)
  }

  /** Asks the backend again; resolves when it has answered or failed, and never fails itself. */
  refresh = (): Promise<void> => {
    const load = this.#load
    if (!load) return Promise.resolve()
    if (!this.#refresh) {
      const refresh = this.#refreshHome(load).finally(() => {
        if (this.#refresh === refresh) this.#refresh = undefined
      })
      this.#refresh = refresh
    }
    return this.#refresh
  }

  async #refreshHome(load: CompanyLoad) {
    const {companyKey, send} = load
    const mark = perfBegin('home_refresh_catalog', {companyKey})
    send({type: 'refreshing', isRefreshingLive: true})
    try {
      if (companyKey) {
        await syncCompanyCatalogFromNetwork(load, {timeoutMs: 90_000, idleDelayMs: 400, isManual: true})
      } else {
        await this.#showPersonalLists(load, {refresh: true})
      }
      perfEnd(mark, {status: 'ok', mode: companyKey ? 'company-manual' : 'personal'})
    } catch (error) {
      perfEnd(mark, {status: 'error', error: readMessage(error) || 'refreshCatalogFromBackend'})
      if (!load.isAbandoned()) log.error('refreshCatalogFromBackend error', error)
    } finally {
      send({type: 'refreshing', isRefreshingLive: false})
    }
  }
}
