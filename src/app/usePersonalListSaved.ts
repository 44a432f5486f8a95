import {useEffect, useEffectEvent, useRef, useState} from 'react'
import type {PersonalListSaved} from '../access/settings/usePersonalPlaylists'
import {canonicalStreamKey} from '../catalog/channelStreamKey'
import {readCanonicalStreamKey} from '../catalog/entryFacts'
import type {HomeSection} from '../home/homeSection'
import {withTimeout} from '../platform/withTimeout'
import type {LiveChannelControl} from './useLiveChannelControl'
import type {ShellCatalog} from './useShellCatalog'

type PersonalListInput = {
  homeSection: HomeSection
  setHomeSection: (section: HomeSection) => void
  /** Puts the lists into the catalog, as they are stored. */
  showLists: () => Promise<void>
  displayChannels: ShellCatalog['displayChannels']
  live: Pick<LiveChannelControl, 'livePlaybackIndex' | 'startChannel'>
}

const LONGEST_MS = 90_000

/** Shows the viewer what the personal lists brought: the launcher, or the one stream at once. */
export function usePersonalListSaved(input: PersonalListInput) {
  const {homeSection, setHomeSection, showLists} = input
  const visit = useRef({})
  // biome-ignore lint/correctness/useExhaustiveDependencies: each section opened is a visit of its own
  useEffect(
    () => () => {
      visit.current = {}
    },
    [homeSection],
  )

  const [awaitedUrl, setAwaitedUrl] = useState('')
  const startAwaited = useEffectEvent(() => {
    const key = canonicalStreamKey(awaitedUrl.trim())
    const channel = input.displayChannels.find(entry => readCanonicalStreamKey(entry) === key)
    if (channel && input.live.livePlaybackIndex < 0) input.live.startChannel(channel)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: who goes elsewhere ends the wait
  useEffect(() => {
    if (!awaitedUrl) return
    const timer = setTimeout(() => startAwaited(), 900)
    return () => {
      clearTimeout(timer)
      setAwaitedUrl('')
    }
  }, [awaitedUrl, homeSection])

  return async (saved?: PersonalListSaved) => {
    const savedIn = visit.current
    // A provider that never answers doesn't hold the viewer back.
    await withTimeout(showLists(), LONGEST_MS).catch(() => {})
    // Who went elsewhere meanwhile stays there.
    if (saved?.isViewerStaying || savedIn !== visit.current) return
    setHomeSection(saved?.directStream ? 'live' : '')
    setAwaitedUrl(saved?.directStream ? saved.streamUrl : '')
  }
}
