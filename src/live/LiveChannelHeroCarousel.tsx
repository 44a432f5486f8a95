import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {CoverImage} from '../platform/CoverImage'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {colorWithAlpha} from '../theme/themeColors'
import {gradientStyle} from '../ui/gradientStyle'
import {Icon} from '../ui/Icon'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'

export type LiveHeroSlide = {key: string; name: string; imageUrl: string; subtitle: string}

type LiveChannelHeroCarouselProps = {slide: LiveHeroSlide | null; accent: string}

const GROUND = '#0f172a'

/** The previewed channel's logo, or its name. */
export function LiveChannelHeroCarousel({slide, accent: pageAccent}: LiveChannelHeroCarouselProps) {
  const accent = pickReadableAccentOn(GROUND, pageAccent)
  const glow = gradientStyle(
    `linear-gradient(115deg, ${colorWithAlpha(accent, 0.42)} 0%, ${colorWithAlpha(accent, 0.08)} 55%, rgba(0,0,0,0.5) 100%)`,
  )
  return (
    <View style={[styles.fill, styles.ground]}>
      <View style={[styles.fill, glow]} />
      {slide ? (
        <Slide key={slide.key} {...{slide, accent}} />
      ) : (
        <Icon name="tv-outline" size={56} color="rgba(148,163,184,0.5)" />
      )}
    </View>
  )
}

function Slide({slide, accent}: LiveChannelHeroCarouselProps & {slide: LiveHeroSlide}) {
  const shell = useShell()
  const {name, imageUrl, subtitle} = slide
  const [failedUrl, setFailedUrl] = useState('')
  if (imageUrl !== failedUrl) {
    return (
      <CoverImage uri={imageUrl} fit="contain" onError={() => setFailedUrl(imageUrl)} style={styles.logo} />
    )
  }
  return (
    <View style={styles.plate}>
      <View style={[styles.plateIcon, {borderColor: colorWithAlpha(accent, 0.5)}]}>
        <Icon name="tv-outline" size={40} color={accent} />
      </View>
      <Text numberOfLines={2} style={[styles.name, {fontSize: fitTv(24, shell)}]}>
        {name}
      </Text>
      {!!subtitle && (
        <Text numberOfLines={1} style={[styles.subtitle, {fontSize: fitTv(14, shell)}]}>
          {subtitle}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center'},
  ground: {backgroundColor: GROUND},
  logo: {width: '84%', height: '58%'},
  plate: {alignItems: 'center', gap: 8, maxWidth: '84%'},
  plateIcon: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 6,
    borderWidth: 1,
    borderRadius: 22,
    backgroundColor: 'rgba(2, 6, 15, 0.5)',
  },
  name: {color: '#f8fafc', fontWeight: '800', textAlign: 'center'},
  subtitle: {color: 'rgba(226, 232, 240, 0.72)'},
})
