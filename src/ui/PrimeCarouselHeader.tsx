import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {useLook} from '../theme/lookContext'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {resolveAppBackgroundColor, resolveTextColor} from '../theme/themeColors'
import {withHexAlpha} from '../theme/toColor'
import {Icon} from './Icon'
import {fitTv} from './primeCarouselMetrics'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {TvFocusable} from './TvFocusable'

export type PrimeCarouselHeaderProps = {
  rowKey: string
  title: string
  rowSubtitle?: string
  icon: string
  /** A number sign and six digits. */
  accent: string
  onTitlePress?: () => void
  showTitleChevron?: boolean
  onMorePress?: () => void
  moreLabel?: string
  showMoreButton?: boolean
  countLabel?: string
  countButtonRef?: (button: View | null) => void
  inset: number
  styles?: {
    primeRowHeader?: StyleProp<ViewStyle>
    primeRowTitle?: StyleProp<TextStyle>
    primeRowMoreBtn?: StyleProp<ViewStyle>
    primeRowMoreText?: StyleProp<TextStyle>
  } | null
}

export function PrimeCarouselHeader({
  rowKey,
  title,
  rowSubtitle,
  icon,
  accent: givenAccent,
  onTitlePress,
  showTitleChevron = true,
  onMorePress,
  moreLabel = 'Ver más',
  showMoreButton = true,
  countLabel,
  countButtonRef,
  inset,
  styles: sheet,
}: PrimeCarouselHeaderProps) {
  const shell = useShell()
  const tvRemote = useTvRemote()
  const look = useLook()
  const text = resolveTextColor(look)
  const accent = pickReadableAccentOn(resolveAppBackgroundColor(look), givenAccent)
  const pill = [
    styles.pill,
    {borderColor: withHexAlpha(text, '29'), backgroundColor: withHexAlpha(text, '0f')},
  ]
  const more = [styles.more, {color: withHexAlpha(text, 'd1')}, sheet?.primeRowMoreText]
  const isMobile = shell.tier === 'mobile'
  const resize = (size: number) => fitTv(size, shell)
  const focusRowKey = isMobile ? undefined : rowKey
  const titleText = (
    <Text
      role="heading"
      numberOfLines={isMobile ? 2 : 1}
      style={[
        styles.title,
        {color: text, fontSize: resize(18), lineHeight: resize(24)},
        sheet?.primeRowTitle,
      ]}
    >
      {title}
    </Text>
  )

  return (
    <View
      style={[
        styles.header,
        sheet?.primeRowHeader,
        isMobile ? styles.mobileHeader : styles.wideHeader,
        {paddingHorizontal: inset},
      ]}
    >
      <View style={[styles.titleLine, !isMobile && styles.flexible]}>
        <View
          style={[
            styles.badge,
            {
              width: resize(34),
              height: resize(34),
              backgroundColor: `${accent}22`,
              borderColor: `${accent}55`,
            },
          ]}
        >
          <Icon name={icon} size={resize(17)} color={accent} />
        </View>
        <View style={styles.titleColumn}>
          {onTitlePress ? (
            <TvFocusable
              variant="row"
              onPress={onTitlePress}
              accessibilityLabel={title}
              style={[styles.titleButton, {marginLeft: tvRemote ? -10 : -8}]}
            >
              {titleText}
              {showTitleChevron && <Icon name="chevron-forward" size={resize(16)} color={accent} />}
            </TvFocusable>
          ) : (
            titleText
          )}
          <View style={[styles.underline, {backgroundColor: accent}]} />
          {!!rowSubtitle && (
            <Text
              numberOfLines={2}
              style={[
                styles.subtitle,
                {color: withHexAlpha(text, '9e'), fontSize: resize(12), lineHeight: resize(17)},
              ]}
            >
              {rowSubtitle}
            </Text>
          )}
        </View>
      </View>

      <View style={[styles.actions, isMobile && styles.mobileActions]}>
        {showMoreButton && onMorePress && (
          <TvFocusable
            onPress={onMorePress}
            accessibilityLabel={moreLabel}
            focusRowKey={focusRowKey}
            style={[
              pill,
              sheet?.primeRowMoreBtn,
              isMobile && styles.mobilePill,
              tvRemote && [styles.tvMore, {borderColor: `${accent}66`}],
            ]}
          >
            <Text style={[more, tvRemote && {fontSize: resize(14), fontWeight: '800'}]}>{moreLabel}</Text>
          </TvFocusable>
        )}
        {!!countLabel &&
          (onMorePress ? (
            <TvFocusable
              onPress={onMorePress}
              accessibilityLabel={`Ver todos · ${countLabel}`}
              hostRef={countButtonRef}
              focusRowKey={focusRowKey}
              style={[
                pill,
                {borderColor: `${accent}66`},
                isMobile && styles.mobilePill,
                tvRemote && styles.tvCount,
              ]}
            >
              <Text style={[more, styles.bold, {color: accent, fontSize: resize(12)}]}>{countLabel}</Text>
            </TvFocusable>
          ) : (
            <View style={[pill, {minHeight: resize(30), borderColor: `${accent}33`}]}>
              <Text style={[more, {color: accent, fontSize: resize(12)}]}>{countLabel}</Text>
            </View>
          ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  header: {marginBottom: 10, width: '100%'},
  wideHeader: {flexDirection: 'row', alignItems: 'center', gap: 16},
  mobileHeader: {flexDirection: 'column', alignItems: 'stretch', gap: 8},
  flexible: {flex: 1},
  titleLine: {flexDirection: 'row', alignItems: 'center', gap: 12, minWidth: 0},
  badge: {
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 1,
  },
  titleColumn: {flex: 1, minWidth: 0, alignItems: 'flex-start'},
  // The ring keeps some distance, and the title stays above its underline.
  titleButton: {flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 8},
  title: {flexShrink: 1, fontWeight: '800'},
  underline: {marginTop: 4, width: 48, height: 2, borderRadius: 1, opacity: 0.65},
  subtitle: {marginTop: 6},
  actions: {flexDirection: 'row', alignItems: 'center', flexShrink: 0, gap: 8},
  mobileActions: {justifyContent: 'flex-end'},
  pill: {
    minHeight: 30,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 999,
    borderWidth: 1,
  },
  mobilePill: {minHeight: 36},
  tvMore: {minWidth: 132, minHeight: 48, borderWidth: StyleSheet.hairlineWidth},
  tvCount: {minHeight: 44},
  more: {fontSize: 12, fontWeight: '600'},
  bold: {fontWeight: '800'},
})
