import {useEffect, useState} from 'react'
import {warmCatalogContentIndex} from '../catalog/catalogContentIndex'
import type {ModulePreviewRows} from '../home/homeHero'
import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import {scheduleIdleTask} from '../ui/scheduleIdleTask'
import {buildModulePreviewRows} from './buildModulePreviewRows'

const noRows: ModulePreviewRows = {topViewed: [], topMovies: [], topSeries: []}

type PreviewInput = {
  catalog: CatalogChannel[]
  apiBase: string
  /** Out of sight its rows stay as they are. */
  isLauncherOpen: boolean
  isCatalogAwaited: boolean
}

type PreviewRows = ModulePreviewRows & {
  /** There are none yet, but there may be. */
  areAwaited: boolean
}

/** The launcher's rows, made in an idle moment: its first picture waits for no catalog. */
export function useModulePreviewRows({
  catalog,
  apiBase,
  isLauncherOpen,
  isCatalogAwaited,
}: PreviewInput): PreviewRows {
  const [rows, setRows] = useState(noRows)
  useEffect(() => {
    if (!isLauncherOpen || isCatalogAwaited) return
    let isOver = false
    const showRows = () => {
      if (!isOver) setRows(buildModulePreviewRows(catalog, apiBase))
    }
    const prepareRows = () => warmCatalogContentIndex(catalog, giveLoopTurn).then(showRows)
    const task = scheduleIdleTask(prepareRows, {fallbackDelayMs: 120})
    return () => {
      isOver = true
      task.cancel()
    }
  }, [catalog, apiBase, isLauncherOpen, isCatalogAwaited])
  return {...rows, areAwaited: isCatalogAwaited || (rows === noRows && catalog.length > 0)}
}
