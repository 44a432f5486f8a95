/*
 * Drives the hook inside a tiny root that owns the section, with a list reload that the test ends
 * by hand. A save waits for that reload, then moves to the live section, and 900 ms later starts
 * the channel whose key matches. The tests walk through that order and move the viewer away at
 * different points of it; started collects the names that began to play.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useState} from 'react'
import type {PersonalListSaved} from '../access/settings/usePersonalPlaylists'
import {usePersonalListSaved} from './usePersonalListSaved'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const channel = (id: number) => ({name: `Canal ${id}`, streamUrl: `http://tv.example/hls/${id}.m3u8`})

async function openSettings() {
  const started: string[] = []
  const live = {livePlaybackIndex: -1, startChannel: ({name}: {name: string}) => void started.push(name)}
  let endReload = () => {}
  const showLists = () =>
    new Promise<void>(resolve => {
      endReload = resolve
    })
  const root = await renderHook(() => {
    const [homeSection, setSection] = useState('settings')
    const setHomeSection = (section: string) => setSection(section)
    // Channels are listed only in the live section, so a start before the move there would find
    // nothing.
    const displayChannels = homeSection === 'live' ? [channel(1), channel(2)] : []
    const section = homeSection as 'settings'
    const onSaved = usePersonalListSaved({
      homeSection: section,
      setHomeSection,
      showLists,
      displayChannels,
      live,
    })
    return {homeSection, setHomeSection, onSaved}
  })
  return {
    started,
    section: () => root.result.current.homeSection,
    open: (section: string) => act(async () => root.result.current.setHomeSection(section)),
    // The promise is dropped on purpose: it settles only after endReload, and act would wait for
    // it.
    save: (saved: PersonalListSaved) => act(async () => void root.result.current.onSaved(saved)),
    endReload: () => act(async () => endReload()),
    pass: (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms)),
  }
}

/**
 * The query makes this address differ from the listed one, so the match has to go by the canonical
 * key, not by the text.
 */
const stream: PersonalListSaved = {directStream: true, streamUrl: `${channel(2).streamUrl}?token=1`}

test('a saved stream plays, not whatever is listed first', async () => {
  const {save, endReload, pass, section, started} = await openSettings()
  await save(stream)
  expect(section()).toBe('settings')
  await endReload()
  expect(section()).toBe('live')
  await pass(1000)
  expect(started).toEqual(['Canal 2'])
})

test('who left the settings page stays where they went, and hears nothing', async () => {
  const {save, open, endReload, pass, section, started} = await openSettings()
  await save({directStream: false})
  await open('radio')
  await endReload()
  expect(section()).toBe('radio')

  await open('settings')
  await save(stream)
  await endReload()
  // Leaving live within the 900 ms clears both the timer and the awaited address, so coming back
  // to live starts nothing.
  await open('')
  await open('live')
  await pass(1000)
  expect(started).toEqual([])
})

test('who had left the page before their list came, or has none yet, stays as well', async () => {
  const {save, open, endReload, pass, section, started} = await openSettings()
  await open('live')
  // The save begins in live itself and the visit never changes, so only isViewerStaying keeps the
  // stream from starting.
  await save({...stream, isViewerStaying: true})
  await endReload()
  await pass(1000)
  expect([section(), started]).toEqual(['live', []])
})
