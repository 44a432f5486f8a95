import {keyValueStore} from '../../platform/keyValueStore'
import {readTime} from '../../theme/readTime'
import {cutText} from '../../theme/readValue'

const LABELS_PREFIX = 'tovix_panel_theme_list_'
const LABELS_MAX = 30

export function normalizeThemeLabel(value: unknown): string {
  return cutText(value, 80).trim()
}

/** The name, or else when it was saved. */
export function makeThemeLabel(name: unknown, time: string | number | null = Date.now()): string {
  const label = normalizeThemeLabel(name)
  if (label) return label
  const date = new Date(readTime(time) || Date.now())
  const [day, month, hours, minutes] = [
    date.getDate(),
    date.getMonth() + 1,
    date.getHours(),
    date.getMinutes(),
  ].map(part => String(part).padStart(2, '0'))
  return `Tema ${day}/${month} ${hours}:${minutes}`
}

/** Each once, where it stood first. */
export function joinThemeLabels(...labels: unknown[]): string[] {
  return [...new Set(labels.map(normalizeThemeLabel).filter(Boolean))]
}

export function readPanelThemeLabels(companyKey: string): string[] {
  if (!companyKey) return []
  try {
    const labels: unknown = JSON.parse(keyValueStore.get(LABELS_PREFIX + companyKey) || '[]')
    return Array.isArray(labels) ? joinThemeLabels(...labels) : []
  } catch {
    return []
  }
}

export function writePanelThemeLabels(companyKey: string, labels: readonly unknown[]): void {
  if (!companyKey) return
  keyValueStore.set(
    LABELS_PREFIX + companyKey,
    JSON.stringify(joinThemeLabels(...labels).slice(0, LABELS_MAX)),
  )
}
