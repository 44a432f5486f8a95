import {Animated, StyleSheet, Text} from 'react-native'
import {isTvDevice} from '../platform/device'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {useCardEntrance} from '../ui/useCardEntrance'
import type {DirectEntryStatus} from './useDirectChannelEntry'

export type DirectChannelEntryOverlayProps = {
  visible: boolean
  digits?: string
  status?: DirectEntryStatus
  previewLabel?: string
}

/** The typed channel number, over everything else. */
export function DirectChannelEntryOverlay({
  visible,
  digits = '',
  status = 'typing',
  previewLabel = '',
}: DirectChannelEntryOverlayProps) {
  const shell = useShell()
  const isShown = visible && digits.trim() !== ''
  const {opacity, scale} = useCardEntrance(isShown, {fromScale: 0.8, fadeMs: 200})
  if (!isShown) return null

  const isTv = isTvDevice()
  const isInvalid = status === 'invalid'
  const dim = isInvalid && styles.paleRed
  const subtitle = isInvalid ? 'Canal no encontrado' : previewLabel || '…'
  return (
    <Animated.View style={[styles.layer, isTv ? styles.centred : styles.corner, {opacity}]}>
      <Animated.View
        accessibilityLiveRegion="polite"
        style={[
          styles.card,
          isTv && styles.tvCard,
          isInvalid && styles.redCard,
          {transform: [{scale: Animated.multiply(scale, fitTv(100, shell) / 100)}]},
        ]}
      >
        <Text style={[styles.label, dim]}>{isInvalid ? '⚠ No encontrado' : 'Canal'}</Text>
        <Text style={[styles.digits, isTv && styles.tvDigits, dim]}>{digits}</Text>
        <Text numberOfLines={1} style={[styles.subtitle, dim]}>
          {subtitle}
        </Text>
        {isTv && !isInvalid && <Text style={styles.hint}>Presione OK para confirmar</Text>}
      </Animated.View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', zIndex: 10_000, elevation: 40, pointerEvents: 'none'},
  centred: {top: '15%', left: 0, right: 0, alignItems: 'center'},
  corner: {top: 48, right: 28},
  card: {
    minWidth: 132,
    maxWidth: 280,
    alignItems: 'center',
    transformOrigin: 'top',
    paddingHorizontal: 20,
    paddingVertical: 14,
    borderWidth: 2,
    borderRadius: 16,
    borderColor: '#3b82f6',
    backgroundColor: 'rgba(8, 12, 20, 0.94)',
  },
  tvCard: {width: 280, paddingVertical: 20},
  redCard: {borderColor: '#ef4444', backgroundColor: 'rgba(69, 10, 10, 0.94)'},
  label: {fontSize: 13, fontWeight: '700', letterSpacing: 0.4, color: 'rgba(226, 232, 240, 0.78)'},
  digits: {fontSize: 40, fontWeight: '800', fontVariant: ['tabular-nums'], color: '#f8fafc'},
  tvDigits: {fontSize: 56},
  subtitle: {fontSize: 15, fontWeight: '600', color: '#e2e8f0'},
  hint: {marginTop: 10, fontSize: 12, color: 'rgba(226, 232, 240, 0.62)'},
  paleRed: {color: '#fecaca'},
})
