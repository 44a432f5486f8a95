import {resolveGuideDueAt} from '../catalog/epgProgrammes'
import type {EpgProgram} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'
import {withModulesFilteredCatalog} from './buildCompanyHomeTheme'
import {type CompanyModules, haveSameModules} from './companyModules'
import {type HomeData, LOADING, READY} from './homeData.types'
import {CLOSED_CHECK_MS, RETRY_INTERVAL_MS} from './useRetryWhile'

/** What a source of the home brought: the device, the backend or the viewer's lists. */
type HomeContent = Pick<HomeData, 'homeTheme' | 'companyModules' | 'homeMaintenance'> &
  Partial<Pick<HomeData, 'maintenanceModeActive' | 'catalogSavedAt' | 'missing' | 'shownLists'>>

export type HomeEvent =
  /** Another page than the home is open. */
  | {type: 'left'; homeTheme: HomeTheme; companyModules: CompanyModules}
  | {type: 'companyAwaited'}
  /** The theme is what shows until the company's own comes; what the last time was like shows the home at once. */
  | {type: 'opened'; companyKey: string; awaitedTheme: HomeTheme; lastTime?: HomeContent}
  | {type: 'refreshing'; isRefreshingLive: boolean}
  | {type: 'loaded'; content: HomeContent; needsPause?: boolean}
  | {type: 'statusTold'; companyModules: CompanyModules; maintenanceModeActive: boolean}
  | {type: 'lookTold'; look: HomeTheme}
  | {type: 'guideTold'; epgPrograms: EpgProgram[]}
  | {type: 'guideMissed'}
  | {type: 'missed'; missing: HomeData['missing']; needsPause?: boolean}
  /** With another network or other lists an answer may come at once. */
  | {type: 'begunAnew'}

/** Everything that changes the home's data changes it here. */
export function nextHomeData(data: HomeData, event: HomeEvent, now: number): HomeData {
  switch (event.type) {
    case 'left': {
      const {homeTheme, companyModules} = event
      return {
        ...data,
        ...nothingDue,
        companyKey: undefined,
        homeTheme,
        companyModules,
        homeMaintenance: READY,
        isRefreshingLive: false,
      }
    }
    case 'companyAwaited':
      return {...data, homeMaintenance: LOADING, isRefreshingLive: true}
    case 'opened':
      return open(data, event.companyKey, event.awaitedTheme, event.lastTime)
    case 'refreshing':
      return {...data, isRefreshingLive: event.isRefreshingLive}
    case 'loaded': {
      const {homeTheme, missing} = event.content
      const retryAfterMs = missing ? findWait(data, missing, event.needsPause) : 0
      const loaded = {...data, ...event.content, retryAfterMs}
      return takeGuide(loaded, homeTheme.epgPrograms, data.homeTheme.epgPrograms, now)
    }
    case 'statusTold': {
      const {companyModules, maintenanceModeActive} = event
      if (haveSameModules(data.companyModules, companyModules)) return {...data, maintenanceModeActive}
      const homeTheme = withModulesFilteredCatalog(data.homeTheme, companyModules)
      return {...data, homeTheme, companyModules, maintenanceModeActive}
    }
    case 'lookTold':
      return {...data, homeTheme: {...data.homeTheme, ...event.look}}
    case 'guideTold':
      return takeGuide(data, event.epgPrograms, data.homeTheme.epgPrograms, now)
    case 'guideMissed':
      return {...data, isGuideMissing: true}
    case 'missed':
      return {
        ...data,
        missing: event.missing,
        retryAfterMs: event.missing ? findWait(data, event.missing, event.needsPause) : data.retryAfterMs,
      }
    case 'begunAnew':
      return data.retryAfterMs === 0 ? data : {...data, retryAfterMs: 0}
  }
}

const LONGEST_WAIT_MS = 900_000

function findWait({retryAfterMs}: HomeData, missing: HomeData['missing'], needsPause = false): number {
  if (missing === 'channels') return CLOSED_CHECK_MS
  return needsPause ? Math.min(LONGEST_WAIT_MS, retryAfterMs * 2 || RETRY_INTERVAL_MS) : RETRY_INTERVAL_MS
}

const nothingDue = {missing: '', retryAfterMs: 0, guideDueAt: 0, isGuideMissing: false} as const

function open(data: HomeData, companyKey: string, awaitedTheme: HomeTheme, lastTime?: HomeContent): HomeData {
  const opened = {...data, ...nothingDue, companyKey, isRefreshingLive: true, catalogSavedAt: 0}
  if (data.companyKey === companyKey) return opened
  if (lastTime) return {...opened, ...lastTime}
  if (data.companyKey === null) return opened
  return {...opened, homeTheme: awaitedTheme, homeMaintenance: LOADING, maintenanceModeActive: false}
}

type Guide = HomeTheme['epgPrograms']

/** An empty answer takes no guide away: the one before may still tell what is on. */
function takeGuide(data: HomeData, told: Guide, before: Guide, now: number): HomeData {
  const epgPrograms = told?.length ? told : before
  const guideDueAt = data.companyKey ? resolveGuideDueAt(told ?? [], now) : 0
  return {...data, homeTheme: {...data.homeTheme, epgPrograms}, guideDueAt, isGuideMissing: false}
}
