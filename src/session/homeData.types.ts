import type {HomeTheme} from '../theme/homeTheme'
import type {CompanyModules} from './companyModules'
import type {HomeEvent} from './nextHomeData'

export type HomeMaintenance = {
  mode: 'loading' | 'ready' | 'company_no_playlist' | 'no_playlist' | 'company_load_error'
  message: string
  /** The client runs without a company, and the viewer has added no list yet. */
  freeInstance?: boolean
}

/** What the home shows. Its catalog is shared and read-only. */
export type HomeData = {
  /**
   * Whose home this is; empty with the viewer's own lists, undefined on another page. Null before the first one, for
   * which the start state's theme was made.
   */
  companyKey: string | null | undefined
  homeTheme: HomeTheme
  companyModules: CompanyModules
  homeMaintenance: HomeMaintenance
  /** The company's own switch. */
  maintenanceModeActive: boolean
  isRefreshingLive: boolean
  /** When the backend sent the catalog on screen; 0 until there is one. */
  catalogSavedAt: number
  /**
   * What the backend has failed to give, to be asked again: all, a newer catalog, or its word on a fresh one. It may also
   * have answered without any channel, as it does while it still reads the company's list.
   */
  missing: '' | 'home' | 'catalog' | 'status' | 'channels'
  /** How long to wait before what is missing is asked for again; 0 while nothing has failed. */
  retryAfterMs: number
  /** Of which of the viewer's lists the screen tells. */
  shownLists: string
  /** When the next programme guide is to be asked for; 0 while there is nothing to renew. */
  guideDueAt: number
  isGuideMissing: boolean
}

/** One load of the home. Once abandoned, it changes nothing any more. */
export type HomeLoad = {
  companyKey: string
  isAbandoned: () => boolean
  now: () => HomeData
  send: (event: HomeEvent) => void
}

export const LOADING: HomeMaintenance = {mode: 'loading', message: ''}
export const READY: HomeMaintenance = {mode: 'ready', message: ''}
