import {createContext, type Dispatch, type SetStateAction, useContext} from 'react'
import type {AppConfig} from '../config/defaultConfig'
import type {ConsoleNavigation} from '../ui/console/consoleNavigation'
import type {Client, TvAccessEvaluation} from './companyOperations'
import {type PanelStyles, panelStyles} from './panelStyles'

/** What every section of the panel may ask for. The company's look has a store of its own: `useLookStore`. */
export type PanelContext = {
  /** Who is signed in. */
  company: Client
  /** Names the company in requests, wherever an operation doesn't ask for one of its keys by name. */
  companyKey: string
  /** The application's settings. */
  config: AppConfig
  /** Lays what a save answered over the company. */
  onCompanyUpdated: (fields?: Partial<Client> | null) => void
  /** For what others may have changed of it since. Answers nothing when it can't be read. */
  readCompanyAnew: () => Promise<Client | null>
  logoutPanel: () => void
  navigation: ConsoleNavigation
  /** What the access rules say of this very network; null when they weren't asked or didn't answer. */
  geoStatus: TvAccessEvaluation | null
  refreshGeoStatus: () => Promise<unknown>
  /** Viewers of other networks than the company's own are kept out. */
  hasGeofencing: boolean
  /** Viewers sign in with a user name. */
  hasLoginMode: boolean
  /** Where the administrator put the switch of the maintenance mode since it was last saved; null: left alone. */
  unsavedMaintenance: boolean | null
  setUnsavedMaintenance: Dispatch<SetStateAction<boolean | null>>
  /** The period of the dashboard's statistics. */
  dashboardPeriodDays: number
  setDashboardPeriodDays: (days: number) => void
}

export const PanelContext = createContext<PanelContext | null>(null)

export function usePanel(): PanelContext {
  const panel = useContext(PanelContext)
  if (!panel) throw new Error('usePanel needs a signed-in panel above it.')
  return panel
}

export const PanelStylesContext = createContext<PanelStyles>(panelStyles)

/** The panel's styles as the window needs them. */
export const usePanelStyles = () => useContext(PanelStylesContext)
