import type {I18nContext} from '../../ui/LanguageProvider'

/** Empty for a time that can't be read, or that a wrong clock put ahead. */
export function describeLastSeen(lastSeenAt: unknown, now: Date, t: I18nContext['t']): string {
  const elapsedMs = now.getTime() - Date.parse(String(lastSeenAt ?? ''))
  if (!(elapsedMs >= 0)) return ''
  const minutes = Math.floor(elapsedMs / 60_000)
  const hours = Math.floor(minutes / 60)
  if (minutes < 1) return t('tv.screens.now')
  if (hours < 1) return t('tv.screens.minutesAgo', {count: minutes})
  if (hours < 24) return t('tv.screens.hoursAgo', {count: hours})
  return t('tv.screens.daysAgo', {count: Math.floor(hours / 24)})
}
