/*
 * Shows a card of playback facts over the picture. The outer component only decides whether the
 * card is mounted, so with the stats off no request is made. The card joins what the caller knows
 * with the server's answer, and one function builds the rows from both, falling back on the stream
 * URL and the local device until the answer is there.
 */
import {useEffect, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {useClock} from '../ui/useClock'
import {
  detectLocalDeviceClass,
  fetchStreamStats,
  isPlayerStatsEnabled,
  readTranscodeMode,
  type StreamStats,
} from './streamStats'

export type PlayerStatsOverlayProps = {
  enabled?: boolean
  playbackUrl?: string
  apiBase?: string
  title?: string
  channelNumber?: number
  /**
   * A share and not a percentage: 0.456 is shown as 46%.
   */
  volume?: number
  isPlaying?: boolean
  hasFrame?: boolean
  viewportWidth?: number
  viewportHeight?: number
  /**
   * Counted from zero, unlike the number shown.
   */
  transportIndex?: number
  transportTotal?: number
}

/** For support: what plays, and how it gets here. */
export function PlayerStatsOverlay({enabled = true, ...facts}: PlayerStatsOverlayProps) {
  // The hooks live in StatsCard because they can't be called conditionally here; leaving the card
  // out is what keeps them from running.
  return enabled && isPlayerStatsEnabled() ? <StatsCard {...facts} /> : null
}

function StatsCard(facts: Omit<PlayerStatsOverlayProps, 'enabled'>) {
  // Asked again only when the URL or the base changes, not on each redraw.
  const {stats, error} = useStreamStats(facts.playbackUrl, facts.apiBase)
  const now = useClock(1000)
  const rows = listStatsRows(facts, stats, error)
  // Hidden from screen readers. The row names serve as React keys, so two rows must not share one,
  // and an empty value is drawn as a dash.
  return (
    <View style={styles.card} aria-hidden importantForAccessibility="no-hide-descendants">
      <View style={styles.row}>
        <Text allowFontScaling={false} style={[styles.text, styles.header]}>
          Stats · canal
        </Text>
        <Text allowFontScaling={false} style={[styles.text, styles.setting]}>
          PLAYER_STATS=1
        </Text>
      </View>
      {[...rows, {name: 'Fecha', value: now.toLocaleString()}].map(({name, value, isHighlighted}) => (
        <View key={name} style={styles.row}>
          <Text allowFontScaling={false} style={[styles.text, styles.name]}>
            {name}
          </Text>
          <Text
            allowFontScaling={false}
            style={[styles.text, styles.value, isHighlighted && styles.highlight]}
            numberOfLines={2}
          >
            {value || '—'}
          </Text>
        </View>
      ))}
      <Text allowFontScaling={false} style={[styles.text, styles.setting]}>
        TOVIX_PLAYER_STATS=1
      </Text>
    </View>
  )
}

type StatsRow = {name: string; value: string; isHighlighted?: boolean}

/**
 * Has no hooks and leaves the date to the card, so it can be called with plain values. stats is
 * null while the answer is awaited and after a failure, which is why each read of it is optional.
 */
export function listStatsRows(
  facts: Omit<PlayerStatsOverlayProps, 'enabled'>,
  stats: StreamStats | null,
  error: string,
): StatsRow[] {
  const {title = '', channelNumber, isPlaying, hasFrame, volume, viewportWidth, viewportHeight} = facts
  const urlMode = readTranscodeMode(facts.playbackUrl)
  // An empty mode from the server falls back to the one read from the URL, just as a missing one
  // does.
  const mode = stats?.transcode?.effective || urlMode
  const device = [stats?.device?.id || detectLocalDeviceClass(), stats?.device?.label]
  // Both numbers are needed: index 0 of 3 gives 1/3, while an index without a total gives a dash.
  // The test is for finite numbers, since a test for truth would drop index 0.
  const transport =
    Number.isFinite(facts.transportIndex) && Number.isFinite(facts.transportTotal)
      ? `${Number(facts.transportIndex) + 1}/${facts.transportTotal}`
      : '—'
  // The frame entry is false until there is a picture, and the filter below then removes it. A
  // volume of 0 still reads 0%, and only a missing one gives a dash.
  const state = [
    isPlaying ? 'PLAY' : 'PAUSE',
    hasFrame && 'frame',
    `vol ${Number.isFinite(volume) ? `${Math.round(Number(volume) * 100)}%` : '—'}`,
    `t ${transport}`,
  ]
  const note = stats?.output?.note

  // A channel number of 0 counts as none and leaves the title alone. The error row is added only
  // when there is a text to show.
  return [
    {name: 'Canal', value: channelNumber ? `CH ${channelNumber} · ${title}` : title},
    {name: 'Dispositivo', value: device.filter(Boolean).join(' · ')},
    {
      name: 'Viewport',
      value:
        viewportWidth && viewportHeight ? `${Math.round(viewportWidth)}x${Math.round(viewportHeight)}` : '',
    },
    {name: 'Estado', value: state.filter(Boolean).join(' · ')},
    {name: 'Codec origen', value: joinCodecs(stats?.source), isHighlighted: true},
    {
      name: 'Transcode',
      value: `${mode.toUpperCase()} · ${stats?.transcode?.label || urlMode}`,
      isHighlighted: true,
    },
    {
      name: 'Codec salida',
      value: joinCodecs(stats?.output) + (note ? `  (${note})` : ''),
      isHighlighted: true,
    },
    {name: 'Formato', value: (stats?.output?.format || stats?.request?.format || '').toUpperCase()},
    ...(error ? [{name: 'Error', value: error}] : []),
  ]
}

/**
 * Both places are always filled, so it stays clear which codec is missing: a video of h264 without
 * audio gives H264 / ?, and no codecs at all give ? / ?.
 */
function joinCodecs(codecs?: {video?: string; audio?: string}) {
  return [codecs?.video, codecs?.audio].map(codec => codec?.toUpperCase() || '?').join(' / ')
}

function useStreamStats(playbackUrl?: string, apiBase?: string) {
  // Stats and error are kept in one object, so they change together and always belong to the same
  // request.
  const [answer, setAnswer] = useState<{stats: StreamStats | null; error: string}>({stats: null, error: ''})
  useEffect(() => {
    // Drops the numbers of the previous stream at once, so they aren't shown under the new one.
    // This comes before the URL check, so losing the URL clears the card too.
    setAnswer({stats: null, error: ''})
    if (!playbackUrl) return
    const request = new AbortController()
    // The catch turns a failure into an ordinary answer, cut to 80 characters, so one last step
    // stores either outcome. A request that succeeds with nothing is reported as an error as well.
    void fetchStreamStats(playbackUrl, apiBase, {signal: request.signal})
      .then(stats => ({stats, error: stats ? '' : 'sin respuesta /stream/stats'}))
      .catch(error => ({stats: null, error: String(error?.message || 'stats error').slice(0, 80)}))
      .then(next => {
        // An aborted request can still arrive here through the catch. Without this test its error
        // would be written over the state of the next stream.
        if (!request.signal.aborted) setAnswer(next)
      })
    // Runs when the URL or base changes and when the card goes away.
    return () => request.abort()
  }, [playbackUrl, apiBase])
  return answer
}

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    top: 48,
    left: 10,
    zIndex: 90,
    maxWidth: 420,
    padding: 10,
    borderRadius: 8,
    backgroundColor: 'rgba(2, 6, 23, 0.86)',
    pointerEvents: 'none',
  },
  row: {flexDirection: 'row', gap: 8},
  text: {color: '#e2e8f0', fontSize: 10, lineHeight: 14, fontFamily: 'monospace'},
  header: {flex: 1, fontWeight: '700'},
  setting: {color: '#94a3b8'},
  name: {width: 84, color: '#94a3b8'},
  value: {flexShrink: 1},
  highlight: {color: '#fde68a'},
})
