import {useEffect, useRef, useState} from 'react'
import {isTvDevice} from '../platform/device'
import {readUptime} from '../platform/readUptime'
import {whenIdle} from '../ui/scheduleIdleTask'
import {runSpaced, type Spacing} from './runSpaced'
import {fetchLauncherExperienceSummary, type LauncherExperienceSummary} from './tvAccount'

export const TV_SUMMARY_POLL_MS = 300_000

/** The launcher's badges and labels, kept fresh. One viewer's are never shown to the next. */
export function useLauncherSummary(input: {
  isActive: boolean
  companyKey: string
  tvJwt: string
  homeSection: string
}): LauncherExperienceSummary | null {
  const {isActive, companyKey, tvJwt, homeSection} = input
  const owner = `${companyKey}|${tvJwt}`
  const [answer, setAnswer] = useState<{owner: string; summary: LauncherExperienceSummary | null} | null>(
    null,
  )
  const spacing = useRef<Spacing & {owner: string}>({owner, isRunning: false, startedAt: 0})
  const isPolled = isActive && homeSection !== 'settings' && homeSection !== 'screens'

  // biome-ignore lint/correctness/useExhaustiveDependencies: `owner` names the company and the viewer; a renewed token is no new one
  useEffect(() => {
    if (!isPolled) return
    if (spacing.current.owner !== owner) spacing.current = {owner, isRunning: false, startedAt: 0}
    let isStopped = false
    const isTv = isTvDevice()
    const otherIntervalMs = homeSection === 'notifications' ? 60_000 : 120_000
    const intervalMs = isTv ? TV_SUMMARY_POLL_MS : otherIntervalMs
    let timer: ReturnType<typeof setTimeout>

    const refresh = () => {
      if (isStopped) return
      void runSpaced(spacing.current, isTv ? TV_SUMMARY_POLL_MS : 30_000, async () => {
        const summary = await fetchLauncherExperienceSummary(companyKey, tvJwt)
        if (!isStopped) setAnswer({owner, summary})
      })
      // Another section may have asked a moment ago: the next time is counted from then.
      const nextAt = spacing.current.startedAt + intervalMs
      timer = setTimeout(() => whenIdle(refresh, 8000), Math.max(1000, nextAt - readUptime()))
    }
    refresh()
    return () => {
      isStopped = true
      clearTimeout(timer)
    }
  }, [isPolled, homeSection, owner])

  return answer?.owner === owner ? answer.summary : null
}
