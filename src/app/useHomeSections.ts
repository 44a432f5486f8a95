import {useEffect, useState} from 'react'
import {isKindEnabled} from '../catalog/moduleAccess'
import {type HomeSection, isModuleSection} from '../home/homeSection'
import type {CompanyModules} from '../session/companyModules'
import {scheduleIdleTask} from '../ui/scheduleIdleTask'

export type HomeSections = {
  homeSection: HomeSection
  setHomeSection: (section: HomeSection | 'profile') => void
  /** The open module's screen may be drawn; before that its splash covers the home. */
  isModuleMounted: boolean
  isSwitchSplashVisible: boolean
}

type Stage = 'waiting' | 'mounted' | 'open'

const SPLASH_MS = 420
const LATEST_MS = 980

/**
 * The open section. A module's splash answers the press at once; its screen is made a moment later, or when the catalog
 * is there.
 */
export function useHomeSections(companyModules: CompanyModules, isCatalogAwaited = false): HomeSections {
  const [asked, setAsked] = useState<HomeSection>('')
  const homeSection = isModuleSection(asked) && !isKindEnabled(asked, companyModules) ? '' : asked
  // Kept, it would open by itself when the company switches the module on again.
  if (asked !== homeSection) setAsked(homeSection)
  const [reached, setReached] = useState<{section: HomeSection; stage: Stage}>({section: '', stage: 'open'})
  const isModule = isModuleSection(homeSection)
  const stage = !isModule ? 'open' : reached.section === homeSection ? reached.stage : 'waiting'

  useEffect(() => {
    if (!isModule || isCatalogAwaited) return
    const reach = (stage: Stage) =>
      // A busy device may come to the earlier steps after the latest moment has opened the section.
      setReached(now =>
        now.section === homeSection && now.stage === 'open' ? now : {section: homeSection, stage},
      )
    const timers: ReturnType<typeof setTimeout>[] = []
    const after = (ms: number, task: () => void) => timers.push(setTimeout(task, ms))

    let cancelIdle = () => {}
    const frame = requestAnimationFrame(() => {
      const idleTask = scheduleIdleTask(
        () =>
          after(40, () => {
            reach('mounted')
            after(SPLASH_MS, () => reach('open'))
          }),
        {fallbackDelayMs: 250},
      )
      cancelIdle = idleTask.cancel
    })
    after(LATEST_MS, () => reach('open'))
    return () => {
      cancelAnimationFrame(frame)
      cancelIdle()
      for (const timer of timers) clearTimeout(timer)
      setReached({section: '', stage: 'open'})
    }
  }, [homeSection, isModule, isCatalogAwaited])

  return {
    homeSection,
    setHomeSection: section => setAsked(section === 'profile' ? 'settings' : section),
    isModuleMounted: isModule && stage !== 'waiting',
    isSwitchSplashVisible: stage !== 'open',
  }
}
