/*
 * Tries a stream's transports in turn with one `PlaybackEngine` and reports how the current one
 * fares. The trial's index picks the address, an effect passes it to the engine, and the engine's
 * view comes back through `useSyncExternalStore`. A failure in that view advances the index, and a
 * first picture is told to `onPlays`.
 */
import {useEffect, useEffectEvent, useLayoutEffect, useState, useSyncExternalStore} from 'react'
import {createVideoPlayer} from '../../platform/video'
import type {DevTransport} from '../../playback/devTransports'
import {PlaybackEngine, type PlaybackView} from '../../playback/playbackEngine'
import {extractUpstreamFromPlaybackUrl} from '../../playback/playbackUpstream'
import {isStreamProxyUrl} from '../../playback/playbackUrlKinds'
import {requestBackendStreamTermination} from '../../playback/requestBackendStreamTermination'
import {stripStreamStartParam} from '../../playback/streamProxyUrl'

type Trial = {
  index: number
  /** Why the former transport was left. */
  failure: string
  /**
   * Shown in brackets while connecting; empty when a failure caused the change.
   */
  reason: string
}

/** The proxy modes have an address only while the build lets the backend pass streams on. */
const NO_WAY = 'Este modo no se puede probar aquí: el backend no retransmite señales.'

/** Plays a stream by one transport after another until one shows pictures. */
export function useStreamTrial(transports: readonly DevTransport[], onPlays?: (mode: string) => void) {
  // The initialiser function runs once per mount, so renders don't create further players.
  const [engine] = useState(() => new PlaybackEngine(createVideoPlayer()))
  const view = useSyncExternalStore(engine.subscribe, engine.getView, engine.getView)
  const [trial, setTrial] = useState<Trial>({index: 0, failure: '', reason: ''})
  const transport = transports[trial.index]
  const url = transport?.url ?? ''

  // Declared before the effect that sets the input, because React runs a component's layout
  // effects in order.
  useLayoutEffect(() => engine.start(() => {}), [engine])
  useLayoutEffect(() => {
    // One stream, whichever way it takes: the backend then ends the former way before the next one opens.
    const playbackUrl = extractUpstreamFromPlaybackUrl(transports[0]?.url) || url
    engine.setInput({playbackUrl, transports: url ? [url] : []})
  })

  // Just after a change the news is still of the former transport.
  const isCurrent = url !== '' && stripStreamStartParam(view.url) === stripStreamStartParam(url)
  // A picture left over from the former transport must not count as success of the new one.
  const isShown = isCurrent && view.playback.hasFrame
  const failure = isCurrent && view.error ? `${transport.label}: ${view.error}` : ''
  // Sets state during render, so the guard is vital: once the failure is stored, the same text
  // can't set it again. At the last transport the index stays, for example at 2 of three, and the
  // failure stands.
  if (failure && failure !== trial.failure) {
    setTrial({index: Math.min(trial.index + 1, transports.length - 1), failure, reason: ''})
  }

  // An effect event reads the latest transport and callback, so the effect can depend on `isShown`
  // alone and tell a mode once when its picture appears.
  const tellMode = useEffectEvent(() => onPlays?.(transport.mode))
  useEffect(() => {
    if (isShown) tellMode()
  }, [isShown])

  const endSession = useEffectEvent(() => {
    if (!isStreamProxyUrl(url)) return
    const upstreamUrl = extractUpstreamFromPlaybackUrl(url) || undefined
    void requestBackendStreamTermination({proxyUrl: url, upstreamUrl, sessionScope: true, killHls: true})
  })
  // The empty list makes this run on unmount only, while the effect event still sees the address
  // in use by then.
  useEffect(() => () => endSession(), [])

  return {
    player: engine.player,
    index: trial.index,
    label: transport?.label ?? '',
    status: isCurrent ? describeTrial(view, trial.reason) : '',
    error: transports.length === 0 ? NO_WAY : isShown ? '' : trial.failure,
    isSoundBlocked: view.soundBlocked,
    playNext: (reason: string) => {
      if (transports.length > 1) {
        // Wraps round, from index 2 of three back to 0. Clearing the failure lets the same error
        // text count again on the next round.
        setTrial(({index}) => ({index: (index + 1) % transports.length, failure: '', reason}))
      } else engine.reload()
    },
    unmute: () => {
      engine.unlockSound()
      engine.setVolume(1)
      engine.player.play()
    },
  }
}

function describeTrial({playback, isLoading, isRecovering, secondsLeft}: PlaybackView, reason: string) {
  // A picture outranks the other flags, so a stream that stalls after its first frame reads as
  // waiting for data, not as connecting.
  if (playback.hasFrame) return playback.isPlaying ? 'Reproduciendo' : 'Esperando datos…'
  if (isRecovering) return `Nuevo intento en ${secondsLeft} s`
  if (!isLoading) return 'No reproduce'
  return reason ? `Conectando… (${reason})` : 'Conectando…'
}
