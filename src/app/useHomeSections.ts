import {useState} from 'react'
import type {HomeSection} from '../home/homeSection'
import type {ShellCatalog} from './useShellCatalog'

export type HomeSections = {
  homeSection: HomeSection
  setHomeSection: (section: string) => void
  /** The open module's screen may be drawn; before that its splash covers the home. */
  isModuleMounted: boolean
  isSwitchSplashVisible: boolean
}

export function useHomeSections(_moduleAccess: ShellCatalog['moduleAccess']): HomeSections {
  const [homeSection] = useState<HomeSection>('')
  return {homeSection, setHomeSection: () => {}, isModuleMounted: false, isSwitchSplashVisible: false}
}
