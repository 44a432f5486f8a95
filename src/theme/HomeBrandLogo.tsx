/*
 * Draws the theme's logo at its chosen position above a player. The position comes from
 * `logoPositionStyle` and the size from the theme; both are merged after the caller's styles, so
 * they win where the two overlap.
 */
import {Image, type ImageStyle, type StyleProp, View, type ViewStyle} from 'react-native'
import type {HomeTheme} from './homeTheme'
import {
  isThemeLogoOverlayActive,
  keepSize,
  type LogoPlacementOptions,
  resolveLogoBoxPx,
  resolveLogoPlacementStyle,
  type Scale,
} from './logoPlacement'
import {resolveThemeLogoSource} from './logoSource'
import {asNumber} from './readValue'

type HomeBrandLogoProps = {
  homeTheme: HomeTheme | null | undefined
  styles?: {homeLogoWrap?: StyleProp<ViewStyle>; homeLogo?: StyleProp<ImageStyle>}
  logoPositionStyle?: (position: unknown, options: LogoPlacementOptions) => StyleProp<ViewStyle>
  scale?: Scale
  /**
   * The default `box-none` lets touches pass through the wrapper itself to what lies beneath it.
   */
  pointerEvents?: ViewStyle['pointerEvents']
  placementInset?: number | null
  companyKey?: string | null
  /** Only "player" draws. */
  variant?: 'overlay' | 'inline' | 'player'
}

/** The company's logo in a corner of `PlayerView`. No screen shows it: viewers see the logo in the bar, by `HeaderLogo`. */
export function HomeBrandLogo({
  homeTheme,
  styles,
  logoPositionStyle = resolveLogoPlacementStyle,
  scale = keepSize,
  pointerEvents = 'box-none',
  placementInset,
  companyKey,
  variant = 'overlay',
}: HomeBrandLogoProps) {
  // The default variant is `overlay`, so a caller that names no variant gets nothing. A theme that
  // uses its logo as background is left to `BackgroundLogoView`.
  if (variant !== 'player' || homeTheme?.logoAsBackground || !isThemeLogoOverlayActive(homeTheme)) return null

  // A finite inset is used as given, even 0. Otherwise 12 is scaled and rounded, but not below 10:
  // a scale of one half gives 6 and therefore 10.
  const givenInset = asNumber(placementInset)
  const inset = Number.isFinite(givenInset) ? givenInset : Math.round(Math.max(10, scale(12)))
  return (
    <View
      style={[
        styles?.homeLogoWrap,
        logoPositionStyle(homeTheme?.logoPosition, {inset}),
        {pointerEvents, backgroundColor: 'transparent', elevation: 12},
      ]}
    >
      <Image
        source={resolveThemeLogoSource(homeTheme?.logoUrl, companyKey)}
        style={[styles?.homeLogo, resolveLogoBoxPx(homeTheme, {scale}), {backgroundColor: 'transparent'}]}
        resizeMode="contain"
      />
    </View>
  )
}
