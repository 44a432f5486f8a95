import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {type ReplacedList, savePersonalPlaylist} from '../../catalog/personalPlaylistChanges'
import {getStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {isDirectPlayableStreamUrl, sanitizePlaylistInputUrl} from '../../catalog/streamUrls'
import {perfBegin, perfEnd} from '../../config/perfMarks'
import {findKnownEntries, followReplacedLists} from '../../session/followReplacedLists'
import {askFirst} from '../../ui/askFirst'
import {useI18n} from '../../ui/LanguageProvider'
import {useTask} from '../useTask'
import {forgetPersonalPlaylists} from './forgetPersonalPlaylists'

/** What the home has to know: lists changed, or a single stream came in place of one. */
export type PersonalListSaved = ({directStream?: false} | {directStream: true; streamUrl: string}) & {
  /** They have left the page since they pressed, or there is nothing to see yet. */
  isViewerStaying?: boolean
}
export type OnPersonalListSaved = (saved?: PersonalListSaved) => Promise<void>

type Status = {text: string; clearAfterMs?: number}

const REMOVAL_FAILED = 'No se pudo borrar la lista.'
const REMOVE_ALL = 'Borrar todas las listas'
const REMOVE_ALL_QUESTION =
  'El campo de la URL está vacío. ¿Borrar todas las listas guardadas, con sus direcciones?'
const NONE: Status = {text: ''}

/** The viewer's own lists, for a client without a company. */
export function usePersonalPlaylists(onPersonalListSaved: OnPersonalListSaved) {
  const {t} = useI18n()
  const [text, setText] = useState('')
  const [savedUrls, setSavedUrls] = useState<string[]>([])
  const [error, setError] = useState('')
  const [status, setStatus] = useState(NONE)
  const saving = useTask()
  const removing = useTask()
  const hasLeft = useRef(false)
  useEffect(() => {
    hasLeft.current = false
    return () => {
      hasLeft.current = true
    }
  }, [])

  const readStored = async () => {
    const urls = await getStoredPersonalM3uUrls()
    setSavedUrls(urls)
    return urls
  }
  const readAtStart = useEffectEvent(async () => {
    const urls = await readStored()
    // Who was quick to type keeps it.
    setText(typed => typed || (urls.at(-1) ?? ''))
  })
  useEffect(() => {
    void readAtStart()
  }, [])
  useEffect(() => {
    if (!status.clearAfterMs) return
    const timer = setTimeout(() => setStatus(NONE), status.clearAfterMs)
    return () => clearTimeout(timer)
  }, [status])

  const follow = async (replaced: ReplacedList[]) => {
    if (replaced.length === 0) return
    await followReplacedLists(replaced)
    await readStored()
    await onPersonalListSaved({isViewerStaying: true})
  }
  const add = async (url: string) => {
    setStatus({text: 'Descargando lista… puede tardar 1–2 min en listas grandes.'})
    const urlKind = isDirectPlayableStreamUrl(url) ? 'direct' : 'playlist'
    const mark = perfBegin('playlist_save', {hasUrl: true, urlKind})
    const saved = await savePersonalPlaylist(url, findKnownEntries())
    const isStream = saved.status === 'saved' && saved.isStream
    perfEnd(mark, {status: saved.status, directStream: isStream})
    if (saved.status === 'unstored') throw new Error(t('tv.settings.playlistNoRoom'))
    if (saved.status === 'saved') void saved.replaced.then(follow)
    await readStored()
    if (saved.status === 'unchecked') {
      // From here on it is asked for until it comes.
      void onPersonalListSaved({isViewerStaying: true})
      return setStatus({
        text: 'Lista guardada sin validación de red. Reintenta “Guardar lista” con buena conexión para precargar.',
        clearAfterMs: 6000,
      })
    }
    const known = saved.status === 'known' && describeKnown(saved.entryCount)
    if (known) setStatus({text: known})
    await onPersonalListSaved({
      ...(isStream ? {directStream: true, streamUrl: url} : {directStream: false}),
      isViewerStaying: hasLeft.current,
    })
    const isCut = saved.status === 'saved' && saved.truncated
    setStatus({text: known || (isStream ? STREAM_SAVED : isCut ? LIST_CUT : LIST_SAVED), clearAfterMs: 5000})
  }
  const remove = async (urls: string[]) => {
    await forgetPersonalPlaylists(urls)
    await readStored()
    setText(typed => (urls.includes(typed) ? '' : typed))
    await onPersonalListSaved({directStream: false, isViewerStaying: hasLeft.current})
  }

  const save = async (work: () => Promise<unknown>) => {
    const failure = await saving.run(() => {
      setError('')
      return work()
    }, t('tv.settings.playlistSaveFailed'))
    if (!failure) return
    setStatus(NONE)
    setError(failure)
  }
  const removeAll = async () => {
    await remove(savedUrls)
    setStatus({text: 'Listas personales eliminadas.', clearAfterMs: 5000})
  }

  return {
    text,
    setText: (typed: string) => {
      setText(typed)
      setError('')
    },
    savedUrls,
    error,
    status: status.text,
    isSaving: saving.isBusy,
    /** An empty field takes all lists away. */
    save: () => {
      const url = sanitizePlaylistInputUrl(text)
      if (url) void save(() => add(url))
      else if (savedUrls.length === 0) void save(removeAll)
      else askFirst(REMOVE_ALL, REMOVE_ALL_QUESTION, 'Borrar', () => void save(removeAll))
    },
    remove: async (urls: string[]) => {
      const failure = await removing.run(() => remove(urls), REMOVAL_FAILED)
      if (failure) setError(failure)
    },
  }
}

const describeKnown = (entryCount: number) =>
  `Lista ya guardada (${entryCount} títulos en caché). No se volvió a descargar.`
const STREAM_SAVED = 'Canal guardado. Abriendo TV en vivo…'
const LIST_CUT =
  'Lista aplicada (cupos TV/películas/series; se recorrió la lista hasta llenarlos). Revise Películas.'
const LIST_SAVED = 'Lista agregada. Revise Películas y Series: se buscan en toda la M3U, no solo al inicio.'
