/*
 * Loads the account's screens and runs two removals, unlinking a device and deleting a screen.
 * Each load puts a fresh object into latest, and only the load whose object is still there may
 * write its answer to state. A removal goes through confirm and then change, which marks busyId,
 * sends the request and finishes with a reload, or with onTvLogout when the device was this one.
 * Another company key or token empties the list and loads anew.
 */
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {logoutTvScreenSession} from '../../session/screenSession'
import {tellViewer} from '../../session/tellViewer'
import {deleteTvClientScreen} from '../../session/tvClientScreens'
import {readTvDeviceLabelAsync} from '../../session/tvDevice'
import {
  fetchTvLinkedScreens,
  type TvLinkedScreen,
  type TvLinkedScreens,
  type TvScreenDevice,
} from '../../session/tvLinkedScreens'
import {appAlert} from '../../ui/appAlert'
import {useI18n} from '../../ui/LanguageProvider'
import {explainFailure} from '../explainFailure'
import {useTask} from '../useTask'

type LinkedScreensInput = {
  companyKey: string
  tvJwt: string
  /** The viewer may change what belongs to the account. */
  canUnlink: boolean
  /**
   * The device with this id shows the label stored locally, and unlinking it ends in onTvLogout
   * instead of a reload.
   */
  currentDeviceId: string
  onTvLogout: () => unknown
}

/**
 * Serves the first render, each reset and the start of each load. It must never be written into:
 * load sets screens only after answer has been replaced by the fetched object.
 */
const EMPTY: TvLinkedScreens = {
  screens: [],
  allowedScreens: 0,
  activeScreens: 0,
  activeDevices: 0,
  unassignedDevices: 0,
}

/** The account's screens with their devices, and how to be rid of them. */
export function useLinkedScreens(input: LinkedScreensInput) {
  const {companyKey, tvJwt, canUnlink, currentDeviceId} = input
  const {t} = useI18n()
  const [payload, setPayload] = useState(EMPTY)
  // Without a company key load returns before it touches this flag, so starting with true would
  // leave the page loading for good.
  const [loading, setLoading] = useState(companyKey !== '')
  const [error, setError] = useState('')
  // Holds the trimmed device id during an unlink, 'screen:7' while screen 7 is deleted, and ''
  // otherwise. The prefix keeps a screen from being taken for a device with the same id.
  const [busyId, setBusyId] = useState('')
  const refreshing = useTask()
  // Compared by identity: two empty objects are never equal, so each load has a mark of its own.
  const latest = useRef({})

  const load = async () => {
    if (!companyKey) return
    const asked = {}
    latest.current = asked
    let answer = EMPTY
    const failure = await explainFailure(async () => {
      answer = await fetchTvLinkedScreens(companyKey, tvJwt)
      // Belongs to the same step as the fetch: if reading the label throws, the fetched list isn't
      // shown either.
      answer.screens = nameDevice(answer.screens, currentDeviceId, await readTvDeviceLabelAsync(companyKey))
    }, 'No se pudieron cargar las pantallas')
    // Another viewer's, or older than what is on screen.
    if (latest.current !== asked) return
    // A failed load changes only the message, and the list already on screen stays. A good one
    // clears the message of an earlier failure.
    setError(failure)
    setLoading(false)
    if (!failure) setPayload(answer)
  }
  // As an effect event it calls the load of the latest render without being a dependency. The list
  // is emptied first, so one viewer's screens don't stand under another's while the new ones load.
  const loadAnew = useEffectEvent(() => {
    setPayload(EMPTY)
    setLoading(companyKey !== '')
    void load()
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another viewer has other screens
  useEffect(() => {
    loadAnew()
    return () => {
      // Takes the mark from a load still under way, so an answer that comes after unmounting or a
      // change of viewer is dropped.
      latest.current = {}
    }
  }, [companyKey, tvJwt])

  // The work hangs on the destructive button alone; cancelling has no handler and changes nothing.
  const confirm = (texts: {title: string; message: string; action: string}, work: () => Promise<unknown>) =>
    appAlert(texts.title, texts.message, [
      {text: t('common.cancel'), style: 'cancel'},
      {text: texts.action, style: 'destructive', onPress: work},
    ])
  // A request that resolves to false and one that throws both end in the error notice, the first
  // with the general text. busyId is cleared before onDone, so the reload runs with no row marked.
  const change = async (id: string, work: () => Promise<boolean>, onDone: () => unknown) => {
    setBusyId(id)
    let isDone = false
    const failure = await explainFailure(async () => {
      isDone = await work()
    }, '')
    setBusyId('')
    if (isDone) await onDone()
    else tellViewer(tvJwt, t('common.error'), failure || t('tv.screens.unlinkFailed'))
  }

  return {
    payload,
    loading,
    error,
    busyId,
    refreshing: refreshing.isBusy,
    onRefresh: () => refreshing.run(load, ''),

    onUnlinkDevice: (device: TvScreenDevice) => {
      const deviceId = device.deviceId?.trim()
      // A blank id names nothing the backend could unlink, so no dialog opens.
      if (!canUnlink || !deviceId) return
      const name = device.deviceLabel?.trim() || t('tv.screens.unnamedDevice')
      const isThisDevice = deviceId === currentDeviceId
      const message = isThisDevice ? 'tv.screens.unlinkCurrentMessage' : 'tv.screens.unlinkOtherMessage'
      const texts = {
        title: t('tv.screens.unlinkTitle'),
        message: t(message, {name}),
        action: t('tv.screens.unlink'),
      }
      confirm(texts, () =>
        change(
          deviceId,
          () => logoutTvScreenSession({companyKey, deviceId, tvJwt}),
          isThisDevice ? input.onTvLogout : load,
        ),
      )
    },

    onDeleteScreen: (screen: TvLinkedScreen) => {
      // Ids may be numbers or text: 7 and ' 7 ' both become '7', and a missing one becomes '' and
      // stops here.
      const screenId = String(screen.id ?? '').trim()
      if (!canUnlink || !screenId) return
      const name = screen.nombrePantalla?.trim() || t('tv.screens.unnamed')
      const texts = {
        title: t('tv.screens.deleteScreenTitle'),
        message: t('tv.screens.deleteScreenMessage', {name}),
        action: t('tv.screens.deleteScreen'),
      }
      confirm(texts, () =>
        change(`screen:${screenId}`, () => deleteTvClientScreen({companyKey, screenId, tvJwt}), load),
      )
    },
  }
}

/** The backend hears of a device's new name minutes later, with its next sign of life. */
function nameDevice(screens: TvLinkedScreen[], deviceId: string, deviceLabel: string | null) {
  // Without a stored label the fetched names stay. Otherwise the screens and the matching device
  // are copied rather than changed, and a screen without a device list stays without one.
  if (!deviceLabel) return screens
  const name = (device: TvScreenDevice) => (device.deviceId === deviceId ? {...device, deviceLabel} : device)
  return screens.map(screen => ({...screen, devices: screen.devices?.map(name)}))
}
