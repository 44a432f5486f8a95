/*
 * Draws a theme's logo behind other content, or nothing when no background logo is wanted.
 * Position and size come from the logo placement helpers, which also get the shell's scale if
 * there is one.
 */
import {Image, View} from 'react-native'
import type {HomeTheme} from './homeTheme'
import {
  isThemeLogoOverlayActive,
  resolveLogoBackgroundContainerStyle,
  resolveLogoBackgroundImageStyle,
  type Scale,
} from './logoPlacement'
import {resolveThemeLogoSource} from './logoSource'

type BackgroundLogoViewProps = {
  homeTheme: HomeTheme | null | undefined
  shell?: {width?: number; height?: number; scaled?: Scale} | null
  active?: boolean
  companyKey?: string | null
}

/** The company's logo as a large faint mark behind a screen. It fills its parent. */
export function BackgroundLogoView({homeTheme, shell, active, companyKey}: BackgroundLogoViewProps) {
  // `active` can only switch the mark on: when it is false, `logoAsBackground` still decides. An
  // inactive logo overlay overrules both.
  if (!(active === true || homeTheme?.logoAsBackground) || !isThemeLogoOverlayActive(homeTheme)) return null

  // Never below 12: a scale that halves 14 to 7 still gives 12, and no scale gives 14.
  const padding = Math.max(12, shell?.scaled?.(14) ?? 14)
  return (
    <View style={resolveLogoBackgroundContainerStyle(homeTheme?.logoPosition, padding)}>
      <Image
        source={resolveThemeLogoSource(homeTheme?.logoUrl, companyKey)}
        style={[
          resolveLogoBackgroundImageStyle(homeTheme, {scale: shell?.scaled, shell}),
          {backgroundColor: 'transparent', alignSelf: 'center'},
        ]}
        resizeMode="contain"
      />
    </View>
  )
}
