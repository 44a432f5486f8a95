import {useRef, useState} from 'react'
import {log} from '../config/log'
import {platformName} from '../platform/platformName'
import type {CatalogChannel} from '../theme/catalogTypes'
import {appAlert} from '../ui/appAlert'
import {hasFailed, listFailureKeys, markFailedChannels} from './failedChannels'

type MaybeChannel = CatalogChannel | null | undefined
type MaybeCatalog = CatalogChannel[] | null | undefined

const noKeys: ReadonlySet<string> = new Set()

/** Remembers which channels don't play on this platform, until a new catalog brings them in a form that may. */
export function useFailedChannels(channels: CatalogChannel[], catalog: MaybeCatalog) {
  const [failed, setFailed] = useState({catalog, keys: noKeys})
  const failedKeys = failed.catalog === catalog ? failed.keys : noKeys
  const lastAlertKey = useRef('')

  return {
    displayChannels: markFailedChannels(channels, failedKeys),
    isPlatformIncompatible: (entry: MaybeChannel) => hasFailed(entry, failedKeys),
    markPlatformIncompatible: (entry: MaybeChannel) => {
      const keys = listFailureKeys(entry)
      if (keys.every(key => failedKeys.has(key))) return false
      const marked = new Set([...failedKeys, ...keys])
      // With nothing left to choose, the marks would lock the viewer out.
      const isLast = channels.every(channel => hasFailed(channel, marked))
      setFailed({catalog, keys: isLast ? noKeys : marked})

      const name = entry?.name?.trim()
      log.warn('[tovix-frontend][stream] canal incompatible en plataforma', platformName, name, keys[0])
      if (lastAlertKey.current !== keys[0]) {
        lastAlertKey.current = keys[0]
        const subject = `${name || 'Este canal'} no es compatible en ${platformName.toUpperCase()}`
        appAlert('Canal no compatible', `${subject}. Se omitirá automáticamente.`)
      }
      return true
    },
  }
}
