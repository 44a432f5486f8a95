import type {StyleProp, TextStyle, ViewStyle} from 'react-native'
import type {HomeTheme} from './homeTheme'
import {isLauncherWatermarkActive} from './logoPlacement'
import {
  colorWithAlpha,
  isNearBlackHex,
  resolveAppBackgroundColor,
  resolveBorderRadius,
  resolveChannelCardBackground,
  resolveChannelsPanelColor,
  resolveHeroOverlayColors,
  resolveNavBarColor,
  resolvePrimaryColor,
  resolveShowBorders,
  resolveTextColor,
} from './themeColors'

type Sheet = Record<string, StyleProp<ViewStyle | TextStyle>>

/**
 * The company's colours over the home's base sheet. Besides the colour fields it depends on `showBorders`,
 * `borderRadius`, `logoUrl`, `logoOverlayEnabled`, `logoAsBackground`, `logoPosition` and `logoBackgroundOutside`.
 */
export function buildThemedHomeStyles<Base extends object>(
  base: Base,
  theme: HomeTheme | null | undefined,
): ThemedSheet<Base> {
  const themed = {...base} as Sheet
  for (const [name, override] of Object.entries(listOverrides(theme))) themed[name] = [themed[name], override]
  return themed as ThemedSheet<Base>
}

export type ThemedSheet<Base> = {[Name in keyof Base]: StyleProp<Base[Name]>}

function listOverrides(theme: HomeTheme | null | undefined): Record<string, ViewStyle & TextStyle> {
  const background = resolveAppBackgroundColor(theme)
  const hasWatermark = isLauncherWatermarkActive(theme)
  const launcherBackground = hasWatermark ? 'transparent' : background
  const stageBackground = hasWatermark && theme?.logoBackgroundOutside ? 'transparent' : background
  const panel = resolveChannelsPanelColor(theme)
  const card = resolveChannelCardBackground(theme)
  const primary = resolvePrimaryColor(theme)
  const text = resolveTextColor(theme)
  const mutedText = colorWithAlpha(text, 0.62)
  const softText = colorWithAlpha(text, 0.78)
  const hairline = colorWithAlpha(text, 0.2)
  const hasBorders = resolveShowBorders(theme)
  const borderWidth = hasBorders ? 1 : 0
  const borderRadius = resolveBorderRadius(theme)
  const ifBorders = (color: string) => (hasBorders ? color : 'transparent')
  const hero = resolveHeroOverlayColors(theme)

  return {
    channelsPanel: {backgroundColor: panel, borderRadius, borderWidth, borderColor: ifBorders(hairline)},
    channelsTitle: {color: text},
    channelsTab: {color: mutedText},
    channelsTabActive: {color: primary, borderBottomColor: primary},
    channelFilterChip: {color: softText, borderColor: hairline, borderWidth},
    channelFilterChipActive: {backgroundColor: primary, borderColor: primary, color: '#fff'},
    channelsSearchRow: {backgroundColor: colorWithAlpha(panel, 0.92), borderColor: hairline},
    channelsSearchInput: {color: text},
    channelsListWrap: {borderTopColor: hairline},
    channelsEmptyHint: {color: mutedText},
    channelRow: {borderBottomColor: colorWithAlpha(text, 0.1)},
    channelRowSelected: {backgroundColor: colorWithAlpha(primary, 0.22)},
    channelNumber: {color: mutedText},
    channelName: {color: text},

    homeSidebarItem: {
      backgroundColor: colorWithAlpha(resolveNavBarColor(theme), 0.88),
      borderColor: hairline,
    },
    homeSidebarItemActive: {
      backgroundColor: colorWithAlpha(primary, 0.28),
      borderColor: colorWithAlpha(primary, 0.55),
    },
    homeSidebarItemLabel: {color: softText},
    homeSidebarItemLabelActive: {color: text},
    homeSidebarSubtitle: {color: mutedText},

    primePosterCard: {
      borderRadius,
      borderWidth,
      borderColor: ifBorders(colorWithAlpha(primary, 0.38)),
      backgroundColor: card,
    },
    primePosterCardFocused: {
      borderColor: ifBorders(colorWithAlpha(primary, 0.9)),
      borderWidth: hasBorders ? 2 : 0,
    },
    primeHero: {
      backgroundColor: hero.surface,
      borderRadius: 0,
      overflow: 'hidden',
      borderWidth: 0,
      borderColor: 'transparent',
    },
    primeHeroShade: {backgroundColor: hero.shade},
    primeHeroGradientLeft: {backgroundColor: hero.gradientSolid},
    primeHeroGradientBottom: {backgroundColor: hero.gradientBottom},
    modulePreviewTile: {
      borderRadius,
      borderWidth,
      borderColor: colorWithAlpha(primary, 0.45),
      backgroundColor: colorWithAlpha(card, 0.92),
    },
    modulePreviewText: {color: colorWithAlpha(text, 0.88)},
    primeRowTitle: {color: text},
    primePosterDravoBadge: {backgroundColor: primary},
    primePosterDravoBadgeInner: {backgroundColor: 'rgba(255,255,255,0.92)'},
    primeHeroBtnMain: {
      backgroundColor: primary,
      ...(isNearBlackHex(primary) && {borderWidth: 1.5, borderColor: 'rgba(255,255,255,0.42)'}),
    },
    primeHeroBrandPill: {backgroundColor: primary},
    primeHeroBrandPillText: {color: '#FFFFFF'},
    primeHeroAwardText: {color: primary},

    container: {backgroundColor: background},
    primeHomeScroll: {backgroundColor: launcherBackground},
    primeHomeContent: {backgroundColor: launcherBackground},
    moduleLauncherRoot: {backgroundColor: launcherBackground},
    movieMainStage: {backgroundColor: stageBackground},
  }
}
