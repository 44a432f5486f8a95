import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {MovieStreamPane} from '../player/MovieStreamPane'
import {HeroArtFill} from '../ui/HeroArtFill'
import {useShell} from '../ui/shellContext'
import {resolveChannelFullCatalogIndex} from './channelIndexMap'
import {LiveCinemaHeader} from './LiveCinemaHeader'
import type {LiveCinemaViewProps} from './liveModule.types'

/** The playing channel or station from edge to edge; its header lies in the pane's own top bar. */
export function LiveCinemaView(props: LiveCinemaViewProps) {
  const {displayChannels, playbackChannel, revealControlsRef, cinemaBackHandlerRef} = props
  const {exitNativeFullscreenIfActive, onClearLivePlayback, setListSelIndex} = props
  const {width, height} = useShell()
  const index = resolveChannelFullCatalogIndex(displayChannels, playbackChannel)
  const isRadio = props.moduleVariant?.toLowerCase() === 'radio'
  const channelNumber = Math.max(1, index + 1)

  const leaveFullscreen = useEffectEvent(() => exitNativeFullscreenIfActive())
  useEffect(() => {
    cinemaBackHandlerRef.current = () => leaveFullscreen()
    return () => {
      cinemaBackHandlerRef.current = null
    }
  }, [cinemaBackHandlerRef])

  const [backButton, setBackButton] = useState<View | null>(null)
  const [refreshButton, setRefreshButton] = useState<View | null>(null)
  const [dockButton, setDockButton] = useState<View | null>(null)
  const revealControls = () => revealControlsRef.current?.()

  const header = (
    <LiveCinemaHeader
      {...{channelNumber, backButton, refreshButton, dockButton}}
      channel={playbackChannel}
      backButtonRef={setBackButton}
      refreshButtonRef={setRefreshButton}
      onBack={() => {
        revealControls()
        exitNativeFullscreenIfActive()
        void props.terminateActiveStream()
        onClearLivePlayback()
      }}
      onRefresh={() => {
        revealControls()
        if (index >= 0) setListSelIndex(index)
      }}
    />
  )
  return (
    <View
      style={[
        props.styles?.movieCinemaOverlay,
        styles.layer,
        {width: Math.max(1, width), height: Math.max(1, height)},
      ]}
    >
      <MovieStreamPane
        {...props}
        topChrome={header}
        channelNumber={channelNumber}
        selectedTitle={playbackChannel?.name ?? ''}
        backdrop={
          isRadio && (
            <View style={[styles.stationArt, {height: (width * 9) / 16}]}>
              <HeroArtFill
                uri={pickCoverUrl(LOGO_FIRST, props.apiBase, playbackChannel)}
                logoArt
                fallbackIcon="radio-outline"
                backgroundColor="#05070c"
              />
            </View>
          )
        }
        onClose={onClearLivePlayback}
        onStepChannel={props.onStepLiveChannel}
        tvHeaderFocusUp={backButton}
        tvHeaderFocusUpEnd={refreshButton ?? backButton}
        onTvDockFocusHandle={setDockButton}
        tvDockFocusDown={backButton}
      />
      {props.directEntry}
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', top: 0, left: 0, zIndex: 200, backgroundColor: '#000000'},
  // Not beyond a picture, which some stations send.
  stationArt: {width: '100%', maxHeight: '100%', marginVertical: 'auto'},
})
