import type {LauncherModuleButton} from '../theme/launcherModules'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {colorWithAlpha, isNearBlackHex} from '../theme/themeColors'
import type {I18nContext} from '../ui/LanguageProvider'
import type {HomeSection} from './homeSection'

export type PrimeModuleTab = {
  id: string
  label: string
  /** Empty: the launcher. */
  section: HomeSection
  color: string | null
  textColor: string | null
}

type TabButton = Pick<LauncherModuleButton, 'key' | 'color' | 'textColor'>

const labelKeys = {
  home: 'tv.home.tabHome',
  movie: 'tv.home.movies',
  series: 'tv.home.series',
  live: 'tv.home.live',
  radio: 'tv.home.radio',
} as const

/** The home's own tab, then one for each module. */
export function buildPrimeModuleTabs(
  moduleButtons: TabButton[],
  t: I18nContext['t'],
  {compact = false}: {compact?: boolean} = {},
): PrimeModuleTab[] {
  const label = (id: keyof typeof labelKeys) => t(compact ? `${labelKeys[id]}Short` : labelKeys[id])
  const home: PrimeModuleTab = {id: 'home', label: label('home'), section: '', color: null, textColor: null}
  const modules = moduleButtons
    .filter(({key}) => key)
    .map(({key, color, textColor}) => ({
      id: key,
      label: label(key),
      section: key,
      color: color?.trim() || null,
      textColor: textColor?.trim() || null,
    }))
  return [home, ...modules]
}

/** A near-black colour would vanish on the dark bar, so it only tints. */
export function resolveActiveTabColors(
  {color, textColor}: Pick<PrimeModuleTab, 'color' | 'textColor'>,
  background: string,
  fallbackText = '#ffffff',
): {background: string; text: string} {
  if (!color) return {background, text: textColor || fallbackText}
  if (isNearBlackHex(color)) return {background: colorWithAlpha(color, 0.22), text: textColor || fallbackText}
  return {background: color, text: textColor || pickReadableTextOn(color, '#ffffff')}
}
