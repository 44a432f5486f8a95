import {useEffectEvent, useLayoutEffect, useRef, useState, useSyncExternalStore} from 'react'
import type {View} from 'react-native'
import {isSameStream} from '../catalog/channelStreamKey'
import {createVideoPlayer} from '../platform/video'
import type {PlaybackController, PlaybackControllerInput} from './playbackController.types'
import {PlaybackEngine} from './playbackEngine'
import {describePlaybackTransportLabel} from './transportModes'
import {usePlayerFullscreen} from './usePlayerFullscreen'

/** The one player of the TV client. Call it on every drawing with what is selected. */
export function usePlaybackController(input: PlaybackControllerInput): PlaybackController {
  const [engine] = useState(() => new PlaybackEngine(createVideoPlayer()))
  const view = useSyncExternalStore(engine.subscribe, engine.getView, engine.getView)
  const fullscreen = usePlayerFullscreen(engine.ensurePlaying)
  const [captionsOn, setCaptionsOn] = useState(false)
  const [progressTrackW, setProgressTrackW] = useState(1)

  const playerHostRef = useRef<View>(null)

  const endFullscreen = useEffectEvent(() => fullscreen.endFullscreen())
  // Before the screen is painted, which takes a weak device longer than the stream's first bytes.
  useLayoutEffect(() => engine.start(() => endFullscreen()), [engine])
  useLayoutEffect(() => engine.setInput(input))

  const {playback} = view
  const {positionMillis, durationMillis} = playback
  return {
    playback,
    positionStore: engine.positionStore,
    isChannelLoading: view.isLoading || isAnotherStream(input.pendingStreamUrl, input.playbackUrl),
    channelError: view.error,
    givenUpUrl: view.givenUpUrl,
    networkRecovering: view.isRecovering,
    reconnectSecondsLeft: view.secondsLeft,
    playbackCodecLabel: describePlaybackTransportLabel(
      view.url,
      input.playbackStreamHeaders?.playbackTransport,
    ),
    nativePlayer: engine.player,
    streamVolume: view.volume,
    soundBlocked: view.soundBlocked,
    captionsOn,
    setCaptionsOn,
    progressRatio: durationMillis > 0 ? Math.min(1, Math.max(0, positionMillis / durationMillis)) : 0,
    progressTrackW,
    setProgressTrackW,

    togglePlay: engine.togglePlay,
    seekBy: engine.seekBy,
    seekTo: engine.seekTo,
    setVolumeRatio: engine.setVolume,
    toggleVolumeMute: engine.toggleMute,
    reloadActiveStream: engine.reload,
    resumeNativePlayback: engine.resume,
    terminateActiveStream: engine.close,
    ...fullscreen.controls,

    playerHostRef,
    unlockWebAudio: engine.unlockSound,
    applyWebVideoVolume: engine.applyVolume,
    syncWebPlaybackState: engine.syncNow,
    ...inertMembers,
  }
}

/** A browser's page is made full screen as a whole, and no stream here has a choice of qualities. */
const inertMembers = {
  webPlayerFullscreen: false,
  exitWebFullscreenIfActive: () => false,
  canBoostStreamQuality: false,
  boostStreamQuality: () => {},
  setStreamQualityOption: () => {},
  streamQualityLabel: '',
  streamQualityOptions: [],
}

/** The selection has moved on and its stream has yet to follow. */
const isAnotherStream = (pendingUrl = '', playbackUrl = '') =>
  pendingUrl !== '' && playbackUrl !== '' && !isSameStream(pendingUrl, playbackUrl)
