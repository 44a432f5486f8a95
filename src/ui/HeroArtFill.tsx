import {Image, StyleSheet, View} from 'react-native'
import {gradientStyle} from './gradientStyle'
import {Icon} from './Icon'

type HeroArtFillProps = {
  uri?: string | null
  /** A logo, which needs more room around it than a cover. */
  logoArt?: boolean
  fallbackIcon?: string
  fallbackColor?: string
  /** "transparent" while two arts cross-fade. */
  backgroundColor?: string
}

export function HeroArtFill({
  uri,
  logoArt = false,
  fallbackIcon = 'film-outline',
  fallbackColor = 'rgba(148,163,184,0.45)',
  backgroundColor = '#050505',
}: HeroArtFillProps) {
  if (!uri) {
    return (
      <View style={[styles.fill, styles.centred, {backgroundColor}]}>
        <Icon name={fallbackIcon} size={48} color={fallbackColor} />
      </View>
    )
  }
  const source = {uri}
  return (
    <View style={[styles.fill, {backgroundColor}]}>
      <Image
        source={source}
        resizeMode="cover"
        resizeMethod="resize"
        blurRadius={6}
        style={[styles.fill, styles.backdrop]}
      />
      <View style={[styles.fill, styles.shade]} />
      <Image
        source={source}
        resizeMode="contain"
        resizeMethod="resize"
        style={logoArt ? styles.logo : styles.cover}
      />
      <View style={[styles.fill, styles.gradient]} />
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {position: 'absolute', inset: 0, overflow: 'hidden'},
  centred: {alignItems: 'center', justifyContent: 'center'},
  backdrop: {width: '100%', height: '100%', opacity: 0.55, transform: [{scale: 1.12}]},
  shade: {backgroundColor: 'rgba(0,0,0,0.52)', pointerEvents: 'none'},
  cover: {position: 'absolute', top: '5%', left: '5%', width: '90%', height: '90%'},
  logo: {position: 'absolute', top: '14%', left: '14%', width: '72%', height: '72%'},
  gradient: {
    pointerEvents: 'none',
    ...gradientStyle(
      'linear-gradient(to bottom, rgba(0,0,0,0.35) 0%, rgba(0,0,0,0.08) 40%, rgba(0,0,0,0.35) 72%, rgba(0,0,0,0.88) 100%)',
    ),
  },
})
