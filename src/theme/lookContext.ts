import {createContext, useContext} from 'react'
import type {HomeTheme} from './homeTheme'

/** The company's look without its catalog and guide: else each refresh of those would redraw every card. */
export type HomeLook = Omit<HomeTheme, 'channelsCatalog' | 'channelsList' | 'epgPrograms'>

export const LookContext = createContext<HomeLook>({})

export const useLook = (): HomeLook => useContext(LookContext)
