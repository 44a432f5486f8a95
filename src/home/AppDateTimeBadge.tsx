/*
 * Shows the current time and the date, or a text from the look in the date's place, in a shape
 * that depends on the screen tier and on whether it stands in a top bar or a sidebar. The badge
 * turns one clock value into two strings with formatClock and formatDay and treats an empty string
 * as a part to leave out. Both formatters depend on nothing but the date, the locale and a fixed
 * table of names.
 */
import {StyleSheet, Text, View} from 'react-native'
import {useLook} from '../theme/lookContext'
import {useI18n} from '../ui/LanguageProvider'
import {useShell} from '../ui/shellContext'
import {tileTextZoom} from '../ui/tokens'
import {useClock} from '../ui/useClock'

type AppDateTimeBadgeProps = {
  color?: string
  variant?: 'topbar' | 'sidebar'
}

export function AppDateTimeBadge({
  color = 'rgba(234, 242, 255, 0.72)',
  variant = 'topbar',
}: AppDateTimeBadgeProps) {
  const {tier, scaled} = useShell()
  const look = useLook()
  const {isEn} = useI18n()
  const now = useClock(30_000)
  const locale = isEn ? 'en-US' : 'es-ES'
  // A company may say something else where the date stands.
  const ownText = look.footerText?.trim()
  // Only an explicit false hides the time; a look without the setting shows it.
  const time = look.headerShowClock === false ? '' : formatClock(now, locale)
  // Text that is blank after trimming falls through to the day, while headerShowDate set to false
  // hides the company's text as well.
  const date = look.headerShowDate === false ? '' : ownText || formatDay(now, locale)
  if (!time && !date) return null

  const isTv = tier === 'tv'
  const isTopBar = variant === 'topbar'
  // The phone's top bar shows the time alone, and the date is left out of the spoken label too.
  // With the time switched off this branch is skipped, and the date appears in the stacked form at
  // the end.
  if (isTopBar && tier === 'mobile' && time) {
    return (
      <Text
        aria-label={time}
        maxFontSizeMultiplier={tileTextZoom}
        style={[styles.plain, {color, fontSize: scaled(12)}]}
      >
        {time}
      </Text>
    )
  }
  // Dropping empty parts before joining avoids a stray comma when one of them is hidden.
  const label = [time, date].filter(Boolean).join(', ')
  // One line needs both parts, or the dot would separate nothing.
  if (isTopBar && isTv && time && date) {
    return (
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={tileTextZoom}
        aria-label={label}
        style={[styles.plain, styles.right, {color, fontSize: scaled(11), maxWidth: scaled(160)}]}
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
        <Text
          maxFontSizeMultiplier={tileTextZoom}
          style={[styles.time, align, {color, fontSize: scaled(isTv ? 13 : 12)}]}
        >
          {time}
        </Text>
      ) : null}
      {date ? (
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={tileTextZoom}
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

type ClockLocale = 'en-US' | 'es-ES'

/** Asking the browser for these would hold a television's first picture up by a third of a second. */
const names = {
  'es-ES': {
    days: ['dom', 'lun', 'mar', 'mié', 'jue', 'vie', 'sáb'],
    months: ['ene', 'feb', 'mar', 'abr', 'may', 'jun', 'jul', 'ago', 'sept', 'oct', 'nov', 'dic'],
  },
  'en-US': {
    days: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],
    months: ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'],
  },
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

export function formatClock(now: Date, locale: ClockLocale): string {
  const [hours, minutes] = [now.getHours(), twoDigits(now.getMinutes())]
  if (locale === 'es-ES') return `${twoDigits(hours)}:${minutes}`
  // Midnight and noon leave a remainder of 0, which becomes 12: 0:05 reads "12:05 AM" and 13:05
  // reads "01:05 PM".
  return `${twoDigits(hours % 12 || 12)}:${minutes} ${hours < 12 ? 'AM' : 'PM'}`
}

export function formatDay(now: Date, locale: ClockLocale): string {
  const {days, months} = names[locale]
  // getDay counts from Sunday and getMonth from January, both starting at 0, so the name lists
  // must keep that order.
  const [weekday, month, day] = [days[now.getDay()], months[now.getMonth()], now.getDate()]
  return locale === 'es-ES' ? `${weekday}, ${day} ${month}` : `${weekday}, ${month} ${day}`
}

/**
 * Spanish names are stored in lower case and capitalised by date; asTyped must follow it in the
 * style list to leave a company's own text as written.
 */
const styles = StyleSheet.create({
  plain: {fontWeight: '600', fontVariant: ['tabular-nums']},
  time: {fontWeight: '700', fontVariant: ['tabular-nums']},
  date: {fontWeight: '600', opacity: 0.92, textTransform: 'capitalize'},
  asTyped: {textTransform: 'none'},
  dot: {opacity: 0.55},
  right: {textAlign: 'right'},
  left: {textAlign: 'left'},
})
