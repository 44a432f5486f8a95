import {useEffect, useEffectEvent, useRef, useState} from 'react'
import type {PersonalListSaved} from '../access/settings/usePersonalPlaylists'
import {canonicalStreamKey} from '../catalog/channelStreamKey'
import {readCanonicalStreamKey} from '../catalog/entryFacts'
import type {HomeSection} from '../home/homeSection'
import type {LiveChannelControl} from './useLiveChannelControl'
import type {ShellCatalog} from './useShellCatalog'

type PersonalListInput = {
  homeSection: HomeSection
  setHomeSection: (section: string) => void
  /** Fetches the catalog anew; ends at the latest after a minute and a half. */
  reload: () => Promise<void>
  displayChannels: ShellCatalog['displayChannels']
  live: Pick<LiveChannelControl, 'livePlaybackIndex' | 'startChannel'>
}

/** Shows the viewer what the personal lists brought: the launcher, or the one stream at once. */
export function usePersonalListSaved(input: PersonalListInput) {
  const {homeSection, setHomeSection, reload} = input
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
    await reload()
    // Who went elsewhere meanwhile stays there.
    if (savedIn !== visit.current) return
    setHomeSection(saved?.directStream ? 'live' : '')
    setAwaitedUrl(saved?.directStream ? saved.streamUrl : '')
  }
}
