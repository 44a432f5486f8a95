import {StyleSheet, Text, View} from 'react-native'
import type {HomeTheme} from '../theme/homeTheme'
import {useI18n} from '../ui/LanguageProvider'
import {useClock} from '../ui/useClock'
import type {ShellLayout} from '../ui/useShellLayout'

type AppDateTimeBadgeProps = {
  shell?: Pick<ShellLayout, 'tier' | 'scaled'> | null
  homeTheme?: Pick<HomeTheme, 'headerShowClock' | 'headerShowDate' | 'footerText'> | null
  color?: string
  variant?: 'topbar' | 'sidebar'
}

export function AppDateTimeBadge(props: AppDateTimeBadgeProps) {
  const {shell, homeTheme, color = 'rgba(234, 242, 255, 0.72)', variant = 'topbar'} = props
  const {isEn} = useI18n()
  const now = useClock(30_000)
  const locale = isEn ? 'en-US' : 'es-ES'
  // A company may say something else where the date stands.
  const ownText = homeTheme?.footerText?.trim()
  const time = homeTheme?.headerShowClock === false ? '' : formatClock(now, locale)
  const date = homeTheme?.headerShowDate === false ? '' : ownText || formatDay(now, locale)
  if (!time && !date) return null

  const {tier, scaled} = shell ?? unscaled
  const isTv = tier === 'tv'
  const isTopBar = variant === 'topbar'
  if (isTopBar && tier === 'mobile' && time) {
    return (
      <Text aria-label={time} style={[styles.plain, {color, fontSize: scaled(12)}]}>
        {time}
      </Text>
    )
  }
  const label = [time, date].filter(Boolean).join(', ')
  if (isTopBar && isTv && time && date) {
    return (
      <Text
        numberOfLines={1}
        aria-label={label}
        style={[styles.plain, styles.right, {color, fontSize: scaled(11), maxWidth: scaled(140)}]}
      >
        {time}
        <Text style={styles.dot}> · </Text>
        {date}
      </Text>
    )
  }
  const align = isTopBar ? styles.right : styles.left
  return (
    <View role="img" aria-label={label} style={isTopBar && {alignItems: 'flex-end', maxWidth: scaled(96)}}>
      {time ? (
        <Text style={[styles.time, align, {color, fontSize: scaled(isTv ? 13 : 12)}]}>{time}</Text>
      ) : null}
      {date ? (
        <Text
          numberOfLines={1}
          style={[
            styles.date,
            align,
            {color, fontSize: scaled(isTv ? 11 : 10)},
            !!time && {marginTop: scaled(1)},
            !!ownText && styles.asTyped,
          ]}
        >
          {date}
        </Text>
      ) : null}
    </View>
  )
}

const unscaled = {tier: 'desktop', scaled: (size: number) => size}

export function formatClock(now: Date, locale: 'en-US' | 'es-ES'): string {
  return format(now, locale, {hour: '2-digit', minute: '2-digit', hour12: locale === 'en-US'})
}

export function formatDay(now: Date, locale: 'en-US' | 'es-ES'): string {
  return format(now, locale, {weekday: 'short', day: 'numeric', month: 'short'})
}

/** Older televisions lack some of the formats. */
function format(now: Date, locale: string, options: Intl.DateTimeFormatOptions) {
  try {
    return new Intl.DateTimeFormat(locale, options).format(now)
  } catch {
    return ''
  }
}

const styles = StyleSheet.create({
  plain: {fontWeight: '600', fontVariant: ['tabular-nums']},
  time: {fontWeight: '700', fontVariant: ['tabular-nums']},
  date: {fontWeight: '600', opacity: 0.92, textTransform: 'capitalize'},
  asTyped: {textTransform: 'none'},
  dot: {opacity: 0.55},
  right: {textAlign: 'right'},
  left: {textAlign: 'left'},
})
