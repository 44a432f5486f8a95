import {useEffect, useSyncExternalStore} from 'react'
import {listenToForeground} from '../../platform/appState'
import {isBrowser} from '../../platform/device'
import {keyValueStore} from '../../platform/keyValueStore'
import {listenToStoredChange} from '../../platform/pageNews'
import {readUptime} from '../../platform/readUptime'
import {dropKnownDecisions, EMPTY_LAB, type LabState, MAX_LISTS} from './labState'
import {mergeLabStates} from './mergeLabStates'
import {readLabState} from './readLabState'

const STORE_KEY = 'tovix_dev_channel_lab_v1'
const WRITE_DELAY_MS = 1000
const SAME_MOMENT_MS = 500

export const loadLabState = (): LabState => readStored()?.state ?? EMPTY_LAB

/** The text, and what it says. */
type Stored = {text: string; state: LabState}

/** Null where nothing is stored that can be read. */
function readStored(): Stored | null {
  const text = isBrowser && keyValueStore.get(STORE_KEY)
  if (!text) return null
  if (text === known.text) return known
  const state = readLabState(text)
  return state && {text, state}
}

/** What this browser held when this tab looked or wrote last. */
let known: Stored = {text: '', state: EMPTY_LAB}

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
export const saveLabState = (state: LabState): boolean => !isBrowser || writeWhatFits(state) !== null

function writeWhatFits(state: LabState): Stored | null {
  const former = shortened.get(state.decisions)
  const whole = !former && mayFit(state.decisions) && write(state)
  if (whole) return whole
  const decisions = former ?? dropKnownDecisions(state.decisions)
  shortened.set(state.decisions, decisions)
  return write({...state, decisions})
}

function write({lists, decisions, baseUrl}: LabState): Stored | null {
  const state = {lists: lists.slice(0, MAX_LISTS), decisions, baseUrl}
  const text = JSON.stringify(state)
  return keyValueStore.set(STORE_KEY, text) ? {text, state} : null
}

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

function writeSoon() {
  clearTimeout(writing)
  writing = setTimeout(store, WRITE_DELAY_MS)
}

/** What stood there before this tab wrote last. */
let replaced = {state: EMPTY_LAB, at: 0}

/** Another tab may have written since: its word stands but for what was changed here. */
function takeOver() {
  const stored = readStored()
  if (!stored || stored === known) return
  // Two tabs that write at the same moment don't see each other's word: it has to be written once more.
  const isOverwritten = readUptime() - replaced.at < SAME_MOMENT_MS
  const base = isOverwritten ? replaced.state : known.state
  const state = mergeLabStates(base, record.state, stored.state)
  known = stored
  replace({...record, state})
  if (isOverwritten) writeSoon()
}

/** Writes what waits for it. Tells whether everything is stored. */
function store(): boolean {
  if (writing === undefined) return record.isStored
  clearTimeout(writing)
  writing = undefined
  if (!isBrowser) return true
  takeOver()
  const stored = writeWhatFits(record.state)
  if (stored) {
    replaced = {state: known.state, at: readUptime()}
    known = stored
  }
  const isStored = stored !== null && record.state.lists.length <= MAX_LISTS
  if (isStored !== record.isStored) replace({...record, isStored})
  return isStored
}

/** The one record of the lab. It stands beside the screen, so that late answers still find it when that is closed. */
export const labRecord = {
  read: () => record,
  open: () => {
    store()
    known = readStored() ?? {text: '', state: EMPTY_LAB}
    replace({state: known.state, isStored: true})
  },
  /** Stored a little later: with many verdicts that takes longer than the next key or press may wait. */
  change: (update: (state: LabState) => LabState) => {
    writeSoon()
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
    const stopListening = [
      // A tab in the background may have slept through the other one's news.
      listenToForeground(isForeground => (isForeground ? takeOver() : store())),
      listenToStoredChange(key => key === STORE_KEY && takeOver()),
    ]
    return () => {
      for (const stop of stopListening) stop()
      store()
    }
  }, [])
  return useSyncExternalStore(labRecord.subscribe, labRecord.read, labRecord.read)
}
