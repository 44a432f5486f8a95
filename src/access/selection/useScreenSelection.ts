import {useEffect, useEffectEvent, useLayoutEffect, useRef, useState} from 'react'
import type {GraphqlError} from '../../config/GraphqlError'
import {fetchTvClientAccountProfile} from '../../session/tvAccount'
import {
  activateTvClientScreen,
  createTvClientScreen,
  deleteTvClientScreen,
  fetchTvClientScreens,
  type TvClientScreen,
} from '../../session/tvClientScreens'
import {getOrCreateTvDeviceId, writeTvPantallaId} from '../../session/tvDevice'
import {useMeantPress} from '../../ui/useMeantPress'
import {explainFailure} from '../explainFailure'
import {useTask} from '../useTask'
import type {PendingLogin} from '../useTvLogin'

const ACTIVATION_FAILED = 'No se pudo activar la pantalla'
const CREATION_FAILED = 'No se pudo crear la pantalla'
const DELETION_FAILED = 'No se pudo borrar la pantalla'

type Screens = {
  list: TvClientScreen[]
  limit: number | null
  /** As the server has them now. Until then none is made: the account may have it already, or be full. */
  isRead: boolean
}

/** The account's screens, and the one that this device takes. */
export function useScreenSelection(companyKey: string, login: PendingLogin) {
  const {token: tvJwt} = login
  const [screens, setScreens] = useState<Screens>({list: [], limit: null, isRead: false})
  const [isLoading, setIsLoading] = useState(true)
  const [error, setError] = useState('')
  const [newName, setNewName] = useState('')
  const [isCreating, setIsCreating] = useState(false)
  const [activatingId, setActivatingId] = useState('')
  const [isLeaving, setIsLeaving] = useState(false)
  /** Made, but not taken yet: the next press takes it, and makes no second one. */
  const made = useRef<TvClientScreen>(undefined)
  const {isBusy, run} = useTask()
  const isFree = !isBusy && !isLeaving

  const isFull = screens.limit !== null && screens.list.length >= screens.limit

  const load = async () => {
    const failure = await explainFailure(async () => {
      setScreens(await fetchScreens(companyKey, tvJwt))
    }, 'No se pudieron cargar las pantallas')
    setIsLoading(false)
    return failure
  }
  const [reloads, setReloads] = useState(0)
  const reload = async () => {
    setIsLoading(true)
    setError(await load())
    setReloads(now => now + 1)
  }
  const loadAtStart = useEffectEvent(async () => setError(await load()))
  useEffect(() => {
    void loadAtStart()
  }, [])

  const {isMeant, noteMove} = useMeantPress()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list stands again, however long a deletion took
  useLayoutEffect(() => {
    if (reloads > 0) noteMove()
  }, [reloads])

  const activate = async (screenId: string, nombrePantalla?: string) => {
    const deviceId = login.deviceId || (await getOrCreateTvDeviceId())
    const answer = await activateTvClientScreen({companyKey, tvJwt, deviceId, screenId, nombrePantalla})
    if (!answer?.ok) throw new Error(answer?.message || ACTIVATION_FAILED)
    await writeTvPantallaId(companyKey, answer.screen?.id ?? screenId)
    setIsLeaving(true)
  }

  const choose = async (screen: TvClientScreen) => {
    const id = String(screen.id ?? '')
    if (!id || !isFree || !isMeant()) return
    const failure = await run(async () => {
      setError('')
      setActivatingId(id)
      await activate(id)
    }, ACTIVATION_FAILED)
    if (!failure) return
    setError(failure)
    setActivatingId('')
  }

  const create = async () => {
    const nombrePantalla = newName.trim()
    const isMade = made.current?.nombrePantalla === nombrePantalla
    if (!isFree) return
    if (isFull && !isMade) return setError('Ya alcanzaste el límite de pantallas permitidas.')
    if (!nombrePantalla) return setError('Indique un nombre de pantalla')
    setError('')
    const failure = await run(async () => {
      const deviceId = login.deviceId || (await getOrCreateTvDeviceId())
      if (!isMade) {
        const screen = await createScreenOnce({companyKey, tvJwt, deviceId, nombrePantalla}, screens.list)
        if (!screen) throw new Error(CREATION_FAILED)
        made.current = {...screen, nombrePantalla}
      }
      await activate(String(made.current!.id), nombrePantalla)
    }, CREATION_FAILED)
    if (!failure) return
    setError(failure)
    if (made.current) await load()
  }

  const remove = async ({id}: TvClientScreen) => {
    if (!isFree || !isMeant()) return
    setError('')
    const failure = await run(async () => {
      if (!(await deleteTvClientScreen({companyKey, tvJwt, screenId: id}))) throw new Error(DELETION_FAILED)
    }, DELETION_FAILED)
    if (failure) return setError(failure)
    if (made.current?.id === id) made.current = undefined
    setScreens(({list, limit}) => ({list: list.filter(screen => screen.id !== id), limit, isRead: false}))
    await reload()
  }

  return {
    ...screens,
    isFull,
    isLoading,
    isBusy,
    isLeaving,
    error,
    activatingId,
    choose,
    create,
    remove,
    reload,
    newName,
    setNewName,
    isCreating: isCreating && screens.isRead,
    openCreation: () => {
      if (!isFree || !isMeant()) return
      setError('')
      setIsCreating(true)
    },
    closeCreation: () => {
      if (!isFree) return
      setError('')
      setNewName('')
      setIsCreating(false)
    },
  }
}

/** After a lost answer it may be there: made again, it would take up another of the account's places. */
async function createScreenOnce(
  screen: Parameters<typeof createTvClientScreen>[0],
  before: readonly TvClientScreen[],
): Promise<TvClientScreen | null> {
  try {
    return await createTvClientScreen(screen)
  } catch (error) {
    const now = (error as GraphqlError).mayBeDone ? await fetchTvClientScreens(screen).catch(() => []) : []
    const made = now.find(
      ({id, nombrePantalla}) =>
        nombrePantalla === screen.nombrePantalla && !before.some(known => known.id === id),
    )
    if (made) return made
    throw error
  }
}

async function fetchScreens(companyKey: string, tvJwt: string): Promise<Screens> {
  const [list, profile] = await Promise.all([
    fetchTvClientScreens({companyKey, tvJwt}),
    // Without it no limit is known, and the server still has the last word.
    fetchTvClientAccountProfile(companyKey, tvJwt).catch(() => null),
  ])
  const allowed = Number(profile?.allowedScreens)
  const limit = allowed > 0 && Number.isFinite(allowed) ? Math.max(1, Math.floor(allowed)) : null
  return {list, limit, isRead: true}
}
