import {useEffect, useEffectEvent, useState} from 'react'
import {resolvePackagedAppId} from '../config/packagedApps'
import {listenToForeground} from '../platform/appState'
import {isBrowser} from '../platform/device'
import {type AppForceUpdateConfig, fetchAppForceUpdateConfig} from '../session/appForceUpdate'
import {isAppVersionBelow, resolveInstalledAppVersion} from './appSemver'

export type ForceUpdateNotice = {currentVersion: string; minVersion: string; storeUrl: string}

/** Whether this installed app is too old to go on; a browser always has the newest one. */
export function useForceUpdate(apiBase: string): ForceUpdateNotice | null {
  const [notice, setNotice] = useState<ForceUpdateNotice | null>(null)
  const isForced = useEffectEvent(() => notice !== null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another backend may have another rule
  useEffect(() => {
    if (isBrowser) return
    let isAbandoned = false
    const ask = async () => {
      const rule = await fetchAppForceUpdateConfig(resolvePackagedAppId())
      if (rule !== undefined && !isAbandoned) setNotice(readForceUpdate(rule, resolveInstalledAppVersion()))
    }
    void ask()
    // The operator may have taken it back.
    const stop = listenToForeground(isForeground => {
      if (isForeground && isForced()) void ask()
    })
    return () => {
      isAbandoned = true
      stop()
    }
  }, [apiBase])
  return notice
}

export function readForceUpdate(
  rule: AppForceUpdateConfig | null,
  currentVersion: string,
): ForceUpdateNotice | null {
  const minVersion = rule?.minVersion?.trim() ?? ''
  if (!rule?.enabled || !isAppVersionBelow(currentVersion, minVersion)) return null
  return {currentVersion, minVersion, storeUrl: rule.androidStoreUrl?.trim() ?? ''}
}
