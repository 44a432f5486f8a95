import {useEffect, useSyncExternalStore} from 'react'
import {isBrowser} from '../../platform/device'
import {keyValueStore} from '../../platform/keyValueStore'
import {dropKnownDecisions, EMPTY_LAB, type LabState, MAX_LISTS} from './labState'

const STORE_KEY = 'tovix_dev_channel_lab_v1'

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

/** What stands in the store for verdicts that the browser had no room for. */
const shortened = new WeakMap<LabState['decisions'], LabState['decisions']>()

/**
 * False when the browser refused. Where it has no room for all, the lists and what nobody else knows go in. Devices
 * store nothing: there the record ends with the section.
 */
export function saveLabState(state: LabState): boolean {
  if (!isBrowser) return true
  const former = shortened.get(state.decisions)
  if (!former && write(state)) return true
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

/** The one record of the lab. It stands beside the screen, so that late answers still find it when that is closed. */
export const labRecord = {
  read: () => record,
  open: () => replace({state: loadLabState(), isStored: true}),
  /** Tells whether the change was stored. */
  change: (update: (state: LabState) => LabState): boolean => {
    const state = update(record.state)
    const isStored = saveLabState(state)
    replace({state, isStored})
    return isStored
  },
  subscribe: (listener: () => void) => {
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
    }
  },
}

export function useLabRecord(): LabRecord {
  useEffect(labRecord.open, [])
  return useSyncExternalStore(labRecord.subscribe, labRecord.read, labRecord.read)
}
