/*
 * Puts the movie pane, and for the home kind also the home player view, on one shared playback
 * controller, with the address's query picking the scene. The channel index and the open flag are
 * the only state kept here. From them and the query comes one stream address, which feeds the
 * controller and the views; an empty address stands for closed. The outer component only supplies
 * the safe-area provider, so that the inner one and its hooks run beneath it.
 */
import {useState} from 'react'
import {Text, View} from 'react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {readPageAddress} from '../../platform/pageAddress'
import {usePlaybackController} from '../../playback/usePlaybackController'
import {AppAlertHost} from '../../ui/AppAlertHost'
import {ScreenContexts} from '../../ui/ScreenContexts'
import {TvButton} from '../../ui/TvButton'
import {resolveTvRemoteFromShell} from '../../ui/tvModes'
import {getShellRootStyle, useShellLayout} from '../../ui/useShellLayout'
import {MovieStreamPane} from '../MovieStreamPane'
import {type HomePlayerStyles, PlayerView} from '../PlayerView'
import type {PlayerPaneStyles} from '../playerPane.types'

const channels = ['canal-001', 'canal-002', 'canal-003']
const look = {playerColor: '#e11d48'}
const broken = 'senal-caida'

/**
 * The player alone, on the local backend's streams, in development builds only. In the address: "kind" is live,
 * film, home, broken or error; "chrome=1" adds a header bar; "source" is the backend.
 */
export function PlayerGallery({styles}: {styles: HomePlayerStyles & PlayerPaneStyles}) {
  return (
    <SafeAreaProvider>
      <PlayerOnStage styles={styles} />
    </SafeAreaProvider>
  )
}

function PlayerOnStage({styles}: {styles: HomePlayerStyles & PlayerPaneStyles}) {
  const shell = useShellLayout()
  // Where there is no page address the query is empty, and the defaults below apply: live channels
  // from the backend on port 4100.
  const query = new URLSearchParams(readPageAddress()?.search)
  const kind = query.get('kind') ?? 'live'
  const source = query.get('source') ?? 'http://localhost:4100'
  const isFilm = kind === 'film'
  const [channel, setChannel] = useState(0)
  const [isOpen, setIsOpen] = useState(true)

  // In the broken kind, stepping still changes the title but not the stream, because the name no
  // longer depends on the index.
  const name = kind === 'broken' ? broken : channels[channel]
  const streamUrl = isFilm ? `${source}/cine/la-marea.mp4` : `${source}/tv/${name}.m3u8`
  // Closing empties the address instead of unmounting the views, so the controller and its hooks
  // stay in place and "Abrir" can start the same stream again.
  const playbackUrl = isOpen ? streamUrl : ''
  const controller = usePlaybackController({
    playbackUrl,
    pendingStreamUrl: playbackUrl,
    streamReconnectDelaySec: 8,
  })
  // The length is added before the remainder because -1 % 3 is -1 in JavaScript: from channel 0 a
  // step of -1 gives (0 - 1 + 3) % 3 = 2. The update function lets quick steps build on each
  // other.
  const step = (by: number) => setChannel(now => (now + by + channels.length) % channels.length)
  // Each call undoes one layer: native fullscreen first, then the open player. False says that
  // nothing was left to close.
  const close = () => {
    if (controller.exitNativeFullscreenIfActive()) return true
    if (!isOpen) return false
    setIsOpen(false)
    return true
  }
  const title = isFilm ? 'La marea (2019)' : `Canal ${channel + 1}`

  return (
    <ScreenContexts
      {...{shell, look}}
      tvRemote={resolveTvRemoteFromShell(shell)}
      onBack={close}
      screenKey={`player:${kind}`}
    >
      <View style={[getShellRootStyle(), {backgroundColor: '#101418'}]}>
        {!isOpen && (
          <TvButton
            onPress={() => setIsOpen(true)}
            accessibilityLabel="Abrir"
            style={{margin: 40, padding: 16}}
          >
            <Text style={{color: '#ffffff'}}>Abrir</Text>
          </TvButton>
        )}
        {kind === 'home' && (
          <PlayerView
            {...controller}
            homeSection="guide"
            playbackUrl={playbackUrl}
            volume={controller.streamVolume}
            styles={styles}
            channelsPanelView={<ChannelNames />}
            selectedChannel={{name: title, streamUrl}}
            epgTitle="Noticias de la tarde"
            setHomeSection={close}
            nextChannel={() => step(1)}
            onStepChannel={step}
          />
        )}
        <MovieStreamPane
          {...controller}
          {...(kind === 'error' && {nativePlayer: null as never, playback: null as never})}
          playbackUrl={kind === 'home' ? '' : playbackUrl}
          volume={controller.streamVolume}
          styles={styles}
          apiBase={source}
          selectedTitle={title}
          epgTitle={isFilm ? '' : 'Noticias de la tarde con las historias del día'}
          onClose={close}
          onToggleChannelList={isFilm ? close : undefined}
          onStepChannel={isFilm ? undefined : step}
          topChrome={
            query.get('chrome') ? (
              <Text style={{color: '#ffffff', fontSize: shell.scaled(18), fontWeight: '700'}}>{title}</Text>
            ) : undefined
          }
        />
        <AppAlertHost />
      </View>
    </ScreenContexts>
  )
}

function ChannelNames() {
  // The names serve as React keys, so the list must not hold the same name twice.
  return channels.map(name => (
    <Text key={name} style={{color: '#ffffff', padding: 16}}>
      {name}
    </Text>
  ))
}
