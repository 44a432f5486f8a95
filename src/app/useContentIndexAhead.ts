import {useEffect} from 'react'
import {warmCatalogContentIndex} from '../catalog/catalogContentIndex'
import {catalogNeedsVodContentIndex} from '../catalog/moduleAccess'
import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CompanyModules} from '../session/companyModules'
import type {CatalogChannel} from '../theme/catalogTypes'

/** Sorts films and series by genre before the viewer opens them, once the home had time to draw. */
export function useContentIndexAhead(catalog: CatalogChannel[], modules: CompanyModules): void {
  const isNeeded = catalog.length > 0 && catalogNeedsVodContentIndex(modules)
  useEffect(() => {
    if (!isNeeded) return
    const timer = setTimeout(() => warmCatalogContentIndex(catalog, giveLoopTurn), 480)
    return () => clearTimeout(timer)
  }, [catalog, isNeeded])
}
