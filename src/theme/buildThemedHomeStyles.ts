import type {StyleProp, TextStyle, ViewStyle} from 'react-native'
import type {HomeTheme} from './homeTheme'
import {isLauncherWatermarkActive} from './logoPlacement'
import {pickReadableAccentOn} from './pickReadableAccentOn'
import {pickReadableTextOn} from './pickReadableTextOn'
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
  const panelText = pickReadableTextOn(panel, text)
  const mutedText = colorWithAlpha(panelText, 0.62)
  const hairline = colorWithAlpha(panelText, 0.2)
  const panelAccent = pickReadableAccentOn(panel, primary)
  const navBar = resolveNavBarColor(theme)
  const navText = pickReadableTextOn(navBar, text)
  const primaryText = pickReadableTextOn(primary, '#FFFFFF')
  const hasBorders = resolveShowBorders(theme)
  const borderWidth = hasBorders ? 1 : 0
  const borderRadius = resolveBorderRadius(theme)
  const ifBorders = (color: string) => (hasBorders ? color : 'transparent')
  const hero = resolveHeroOverlayColors(theme)

  return {
    channelsPanel: {backgroundColor: panel, borderRadius, borderWidth, borderColor: ifBorders(hairline)},
    channelsTitle: {color: panelText},
    channelsTab: {color: mutedText},
    channelsTabActive: {color: panelAccent, borderBottomColor: panelAccent},
    channelFilterChip: {color: colorWithAlpha(panelText, 0.78), borderColor: hairline, borderWidth},
    channelFilterChipActive: {
      backgroundColor: primary,
      borderColor: primary,
      color: pickReadableTextOn(primary, '#fff'),
    },
    channelsSearchRow: {backgroundColor: colorWithAlpha(panel, 0.92), borderColor: hairline},
    channelsSearchInput: {color: panelText},
    channelsListWrap: {borderTopColor: hairline},
    channelsEmptyHint: {color: mutedText},
    channelRow: {borderBottomColor: colorWithAlpha(panelText, 0.1)},
    channelRowSelected: {backgroundColor: colorWithAlpha(primary, 0.22)},
    channelNumber: {color: mutedText},
    channelName: {color: panelText},

    homeSidebarItem: {
      backgroundColor: colorWithAlpha(navBar, 0.88),
      borderColor: colorWithAlpha(navText, 0.2),
    },
    homeSidebarItemActive: {
      backgroundColor: colorWithAlpha(primary, 0.28),
      borderColor: colorWithAlpha(primary, 0.55),
    },
    homeSidebarItemLabel: {color: colorWithAlpha(navText, 0.78)},
    homeSidebarItemLabelActive: {color: navText},
    homeSidebarSubtitle: {color: colorWithAlpha(navText, 0.62)},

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
    primePosterDravoBadgeInner: {backgroundColor: colorWithAlpha(primaryText, 0.92)},
    primeHeroBtnMain: {
      backgroundColor: primary,
      ...(isNearBlackHex(primary) && {borderWidth: 1.5, borderColor: 'rgba(255,255,255,0.42)'}),
    },
    primeHeroBrandPill: {backgroundColor: primary},
    primeHeroBrandPillText: {color: primaryText},
    primeHeroAwardText: {color: primary},

    container: {backgroundColor: background},
    primeHomeScroll: {backgroundColor: launcherBackground},
    primeHomeContent: {backgroundColor: launcherBackground},
    moduleLauncherRoot: {backgroundColor: launcherBackground},
    movieMainStage: {backgroundColor: stageBackground},
  }
}
