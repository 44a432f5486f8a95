/*
 * Draws one probe result as a list item, with name, codec badges, a line of facts and perhaps an
 * error on one side and three buttons on the other. It holds no state: colours, texts and the
 * toggle's label are derived from `row` on each render, and presses leave through the three
 * callbacks.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {maskUrls} from '../../config/maskUrls'
import type {HealthProbeResult} from '../api/operations'
import {CodecBadge} from './CodecBadge'
import {readProbeText} from './codecBadges'

type ResultRowProps = {
  /** With the status to show. */
  row: HealthProbeResult
  onToggleActive: () => void
  onShowInfo: () => void
  onPlay: () => void
}

/**
 * Keyed by status. A status without an entry here takes the `fail` colours where the row is drawn.
 */
const surfaces = {
  ok: {backgroundColor: '#f0fdf4', borderColor: '#bbf7d0'},
  degraded: {backgroundColor: '#fffbeb', borderColor: '#fde68a'},
  fail: {backgroundColor: '#fef2f2', borderColor: '#fecaca'},
}

export function ResultRow({row, onToggleActive, onShowInfo, onPlay}: ResultRowProps) {
  const {name, status, streamType, probe} = row
  // A degraded stream counts as off just like a failed one, so its button reads OFF and offers to
  // include it.
  const isOff = status === 'fail' || status === 'degraded'
  // With status ok, 120 ms, type live and HTTP 200 the line reads "STATUS: OK · MS: 120 · TIPO:
  // live · HTTP 200". A time of 0 shows as a dash like a missing one, and an HTTP status of 0 is
  // left out.
  const facts = [
    `STATUS: ${String(status ?? '').toUpperCase()}`,
    `MS: ${probe?.ms || '—'}`,
    `TIPO: ${streamType ?? ''}`,
    ...(probe?.httpStatus ? [`HTTP ${probe.httpStatus}`] : []),
  ]
  // An error text of "N/A" or blanks counts as none, so no bare warning sign appears.
  const hasFailed = probe?.probe_status === 'error_ffmpeg' && readProbeText(probe.error_msg) !== ''
  return (
    <View role="listitem" aria-label={name ?? ''} style={[styles.row, surfaces[status] ?? surfaces.fail]}>
      <View style={styles.facts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <CodecBadge probe={probe} />
        <Text style={styles.line}>{facts.join(' · ')}</Text>
        {hasFailed && (
          <Text numberOfLines={1} style={styles.error}>
            ⚠ {maskUrls(probe.error_msg ?? '')}
          </Text>
        )}
      </View>
      <View style={styles.buttons}>
        <RowButton title="▶️" hint="Ver stream" onPress={onPlay} />
        <RowButton title="ℹ️" hint="Ver ficha técnica" onPress={onShowInfo} />
        <RowButton
          title={isOff ? 'OFF' : 'ON'}
          hint={isOff ? 'Incluir en las apps' : 'Ocultar en las apps'}
          color={isOff ? '#dc2626' : '#64748b'}
          onPress={onToggleActive}
        />
      </View>
    </View>
  )
}

type RowButtonProps = {title: string; hint: string; color?: string; onPress: () => void}

/**
 * The hint is what a screen reader speaks, since a title may be a mere emoji. A given colour comes
 * later in the style list than `styles.button` and so replaces its border and background; the text
 * then turns white.
 */
function RowButton({title, hint, color, onPress}: RowButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={hint}
      onPress={onPress}
      style={({pressed}) => [
        styles.button,
        color !== undefined && {borderColor: color, backgroundColor: color},
        pressed && styles.pressed,
      ]}
    >
      <Text style={[styles.buttonText, color !== undefined && {color: '#FFFFFF'}]}>{title}</Text>
    </Pressable>
  )
}

/**
 * `facts` asks for 240 before it grows or shrinks; when the buttons don't fit beside that,
 * `flexWrap` moves them below.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderRadius: 8,
    borderWidth: 1,
  },
  facts: {flexGrow: 1, flexShrink: 1, flexBasis: 240, minWidth: 0, gap: 6},
  name: {color: '#0f172a', fontSize: 14, fontWeight: '700'},
  line: {color: '#475569', fontSize: 12, lineHeight: 17},
  error: {color: '#b91c1c', fontSize: 12, fontWeight: '600'},
  buttons: {flexDirection: 'row', gap: 8},
  button: {
    minWidth: 48,
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#cbd5e1',
    backgroundColor: '#FFFFFF',
  },
  pressed: {opacity: 0.7},
  buttonText: {color: '#0f172a', fontSize: 13, fontWeight: '800'},
})
