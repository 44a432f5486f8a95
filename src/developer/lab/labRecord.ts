import {useEffect, useSyncExternalStore} from 'react'
import {listenToForeground} from '../../platform/appState'
import {isBrowser} from '../../platform/device'
import {keyValueStore} from '../../platform/keyValueStore'
import {dropKnownDecisions, EMPTY_LAB, type LabState, MAX_LISTS} from './labState'

const STORE_KEY = 'tovix_dev_channel_lab_v1'
const WRITE_DELAY_MS = 1000

export function loadLabState(): LabState {
  const text = isBrowser && keyValueStore.get(STORE_KEY)
  if (!text) return EMPTY_LAB
  try {
    const {lists, decisions, baseUrl} = JSON.parse(text)
    return {
      lists: Array.isArray(lists) ? lists : [],
      decisions: decisions && typeof decisions === 'object' ? decisions : {},
      baseUrl: String(baseUrl || ''),
    }
  } catch {
    return EMPTY_LAB
  }
}

/** Browsers keep five million characters: writing out more would only take time. */
function mayFit(decisions: LabState['decisions']): boolean {
  let length = 0
  // A verdict without its name and logo has at least 90.
  for (const key in decisions) length += key.length + 90
  return length < 5 * 2 ** 20
}

/** What stands in the store for verdicts that the browser had no room for. */
const shortened = new WeakMap<LabState['decisions'], LabState['decisions']>()

/**
 * False when the browser refused. Where it has no room for all, the lists and what nobody else knows go in. Devices
 * store nothing: there the record ends with the section.
 */
export function saveLabState(state: LabState): boolean {
  if (!isBrowser) return true
  const former = shortened.get(state.decisions)
  if (!former && mayFit(state.decisions) && write(state)) return true
  const decisions = former ?? dropKnownDecisions(state.decisions)
  shortened.set(state.decisions, decisions)
  return write({...state, decisions})
}

const write = ({lists, decisions, baseUrl}: LabState) =>
  keyValueStore.set(STORE_KEY, JSON.stringify({lists: lists.slice(0, MAX_LISTS), decisions, baseUrl}))

type LabRecord = {
  state: LabState
  /** False while this browser holds less than what is shown. */
  isStored: boolean
}

let record: LabRecord = {state: EMPTY_LAB, isStored: true}
const listeners = new Set<() => void>()

function replace(next: LabRecord) {
  record = next
  for (const tell of listeners) tell()
}

let writing: ReturnType<typeof setTimeout> | undefined

/** Writes what waits for it. Tells whether everything is stored. */
function store(): boolean {
  if (writing === undefined) return record.isStored
  clearTimeout(writing)
  writing = undefined
  const isStored = saveLabState(record.state)
  if (isStored !== record.isStored) replace({...record, isStored})
  return isStored
}

/** The one record of the lab. It stands beside the screen, so that late answers still find it when that is closed. */
export const labRecord = {
  read: () => record,
  open: () => {
    store()
    replace({state: loadLabState(), isStored: true})
  },
  /** Stored a little later: with many verdicts that takes longer than the next key or press may wait. */
  change: (update: (state: LabState) => LabState) => {
    clearTimeout(writing)
    writing = setTimeout(store, WRITE_DELAY_MS)
    replace({...record, state: update(record.state)})
  },
  store,
  subscribe: (listener: () => void) => {
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
    }
  },
}

export function useLabRecord(): LabRecord {
  useEffect(() => {
    labRecord.open()
    const stopListening = listenToForeground(isForeground => {
      if (!isForeground) store()
    })
    return () => {
      stopListening()
      store()
    }
  }, [])
  return useSyncExternalStore(labRecord.subscribe, labRecord.read, labRecord.read)
}
