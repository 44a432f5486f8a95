import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {
  clearInAppNotifications,
  fetchLauncherNotifications,
  type LauncherNotification,
} from '../../session/launcherNotifications'
import {tellViewer} from '../../session/tellViewer'
import {appAlert} from '../../ui/appAlert'
import {useI18n} from '../../ui/LanguageProvider'
import {explainFailure} from '../explainFailure'
import {useTask} from '../useTask'
import {isInAppLauncherNotification} from './isInAppLauncherNotification'

const POLL_MS = 10_000
const MOST_NOTICES = 30

/** What the backend has for the viewer, kept fresh while the page is open. */
export function useNotifications(companyKey: string, tvJwt: string, onCleared: () => void) {
  const {t} = useI18n()
  const [list, setList] = useState<LauncherNotification[]>([])
  const [loading, setLoading] = useState(companyKey !== '')
  const [error, setError] = useState('')
  const clearing = useTask()
  const clearCount = useRef(0)

  const startAnew = useEffectEvent(() => {
    setList([])
    setError('')
    setLoading(companyKey !== '')
  })
  useEffect(() => {
    startAnew()
    if (!companyKey) return
    let isAbandoned = false
    const load = async (isSilent: boolean) => {
      const clearCountBefore = clearCount.current
      let answer: LauncherNotification[] = []
      const failure = await explainFailure(async () => {
        answer = await fetchLauncherNotifications(companyKey, tvJwt, MOST_NOTICES)
      }, 'No se pudieron cargar las notificaciones')
      if (isAbandoned) return
      setLoading(false)
      // What is on screen stays while the network is away for a moment.
      if (failure && isSilent) return
      // Asked for before they were cleared, the notices would come back for a while.
      if (clearCount.current !== clearCountBefore) return
      setError(failure)
      setList(answer)
    }
    void load(false)
    const timer = setInterval(() => load(true), POLL_MS)
    return () => {
      isAbandoned = true
      clearInterval(timer)
    }
  }, [companyKey, tvJwt])

  const clear = async () => {
    const failure = await clearing.run(
      () => clearInAppNotifications(companyKey, tvJwt),
      t('tv.notifications.clearFailed'),
    )
    if (failure === undefined) return
    if (failure) return tellViewer(tvJwt, t('common.error'), failure)
    clearCount.current++
    setList(now => now.filter(({id}) => !isInAppLauncherNotification(id)))
    onCleared()
  }
  return {
    list,
    loading,
    error,
    isClearing: clearing.isBusy,
    askToClear: () =>
      appAlert(t('tv.notifications.clearTitle'), t('tv.notifications.clearMessage'), [
        {text: t('common.cancel'), style: 'cancel'},
        {text: t('tv.notifications.clear'), style: 'destructive', onPress: clear},
      ]),
  }
}
