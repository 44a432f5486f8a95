/*
 * Shows either the player or the channel browser, and `playbackUrl` alone decides which: empty
 * means the browser. The module's state, the remote's number entry and the set of failed covers
 * are created above that switch, so they outlive a change of side. A typed number reaches
 * `playChannelAt` from both sides, and its overlay is handed to whichever one is shown.
 */
import {useRef, useState} from 'react'
import {View} from 'react-native'
import {isTvDevice} from '../platform/device'
import {useShell} from '../ui/shellContext'
import {DirectChannelEntryOverlay} from './DirectChannelEntryOverlay'
import {LiveBrowser} from './LiveBrowser'
import {LiveCinemaView} from './LiveCinemaView'
import type {LiveModuleScreenProps} from './liveModule.types'
import {FailedCoversContext} from './useCover'
import {useLiveModule} from './useLiveModule'
import {useLiveTvRemoteController} from './useLiveTvRemoteController'

/** Live TV and Radio: channels to browse, or the one that plays. */
export function LiveModuleScreen(props: LiveModuleScreenProps) {
  const {playbackUrl, styles} = props
  const shell = useShell()
  const module = useLiveModule(props)
  const {channels, tvRemote} = module
  // Held here and not inside the browser's branch, which unmounts during playback; otherwise each
  // return from the player would start with an empty set.
  const [failedCovers] = useState(() => new Set<string>())
  const revealControlsRef = useRef<(() => void) | null>(null)

  const entry = useLiveTvRemoteController({
    enabled: tvRemote || isTvDevice(),
    playbackUrl,
    channelCount: channels.length,
    onSelectChannelIndex: module.playChannelAt,
    // The ref is read when called, because it is null until the player's pane has put its function
    // there.
    onRevealControls: () => revealControlsRef.current?.(),
    resolveChannelLabel: index => readChannelLabel(channels[index]),
  })
  const directEntry = (
    <DirectChannelEntryOverlay
      visible={entry.directEntryVisible}
      digits={entry.directEntryDigits}
      status={entry.directEntryStatus}
      previewLabel={entry.directEntryPreviewLabel}
    />
  )

  return (
    <View style={[{flex: 1}, shell.isCompact ? styles?.movieScreenColumn : styles?.movieScreenRow]}>
      {playbackUrl ? (
        <LiveCinemaView {...props} {...{revealControlsRef, directEntry}} />
      ) : (
        <FailedCoversContext value={failedCovers}>
          {directEntry}
          <LiveBrowser {...props} {...{module, directEntry}} />
        </FailedCoversContext>
      )}
    </View>
  )
}

function readChannelLabel(channel: {name?: string; tvgName?: string} | undefined) {
  return (channel?.name || channel?.tvgName || '').trim()
}
