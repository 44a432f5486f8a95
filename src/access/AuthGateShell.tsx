import {StyleSheet, Text, View} from 'react-native'
import {MOVIE_PAGE_BACKGROUND} from '../config/brandColors'
import {withHexAlpha} from '../theme/toColor'
import {gradientStyle} from '../ui/gradientStyle'
import {Icon} from '../ui/Icon'
import {useTvZoom} from '../ui/useTvZoom'

const COLOR = '#93C5FD'

/** A card in place of the home. Its colours are fixed: the company isn't known. */
export function AuthGateShell({title, message}: {title: string; message: string}) {
  const zoom = useTvZoom()
  return (
    <View style={styles.page}>
      <View style={[styles.fill, gradientStyle('linear-gradient(135deg, #020617, #0c1929, #061018)')]} />
      <View style={[styles.topGlow, gradientStyle(glow(0.22))]} />
      <View style={[styles.lowerGlow, gradientStyle(glow(0.16))]} />
      <View style={[styles.card, zoom > 1 && {transform: [{scale: zoom}]}]}>
        <View style={[styles.strip, gradientStyle('linear-gradient(to right, #0B79D0, #2563eb)')]} />
        <View style={[styles.badge, {borderColor: withHexAlpha(COLOR, '55')}]}>
          <Icon name="business-outline" size={36} color={COLOR} />
        </View>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.message}>{message}</Text>
      </View>
    </View>
  )
}

const glow = (alpha: number) => `radial-gradient(circle, rgba(37,99,235,${alpha}) 0%, rgba(37,99,235,0) 70%)`

const styles = StyleSheet.create({
  page: {
    flex: 1,
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    padding: 20,
    overflow: 'hidden',
    backgroundColor: MOVIE_PAGE_BACKGROUND,
  },
  fill: {position: 'absolute', inset: 0},
  topGlow: {position: 'absolute', top: -90, alignSelf: 'center', width: 360, height: 360},
  lowerGlow: {position: 'absolute', right: -60, bottom: -40, width: 280, height: 280},
  card: {
    width: '100%',
    maxWidth: 420,
    alignItems: 'center',
    paddingHorizontal: 28,
    paddingTop: 36,
    paddingBottom: 32,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: 'rgba(148,163,184,0.2)',
    backgroundColor: 'rgba(15,23,42,0.94)',
    overflow: 'hidden',
  },
  strip: {position: 'absolute', top: 0, right: 0, left: 0, height: 5},
  badge: {
    width: 76,
    height: 76,
    borderRadius: 38,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 20,
  },
  title: {
    marginBottom: 10,
    color: '#F8FAFC',
    fontSize: 22,
    fontWeight: '800',
    letterSpacing: -0.3,
    textAlign: 'center',
  },
  message: {color: '#94A3B8', fontSize: 14, lineHeight: 22, textAlign: 'center'},
})
