import {findFirstEpisode} from '../catalog/seriesEpisodes'
import type {HomeSection} from '../home/homeSection'
import type {ContinueWatchingRequest} from '../session/useContinueWatching'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {ClientState} from './clientState.types'

type LauncherItem = ContinueWatchingRequest & {
  channel?: CatalogChannel | null
  /** What the search found it by. */
  query?: string
}

/** What a card of the launcher or a hit of the search leads to. A module that is off opens nothing. */
export function useLauncherActions({
  sections,
  live,
  playback,
  shellCatalog,
}: Pick<ClientState, 'sections' | 'live' | 'playback' | 'shellCatalog'>) {
  // The compiler skips what calls no hook: the function would be new each time, and every card drawn again.
  'use memo'
  const {setHomeSection} = sections
  const {watching} = playback
  const {catalog, moduleAccess} = shellCatalog
  return (name: HomeSection | 'continueWatching', item: LauncherItem) => {
    const {channel} = item
    if (name === 'continueWatching') return watching.onPlayContinueWatching(item)
    if (name === 'movie' || name === 'series') {
      if (!moduleAccess[name]) return
      if (!channel) return setHomeSection(name)
      return watching.playTitle(
        name,
        name === 'series' ? findFirstEpisode(catalog, channel, item.query) : channel,
      )
    }
    if (name === 'live' || name === 'radio') {
      if (!moduleAccess[name]) return
      setHomeSection(name)
      // By its stream: one that isn't in the section's list plays nothing.
      if (channel) live.startChannel(channel)
      return
    }
    if (name) setHomeSection(name)
  }
}
