import {matchPackagedAppIdByCompanyKey} from '../config/packagedApps'
import {resolveHomeOverlayLogoSource} from '../config/packagedLogos'
import {isInlineImage} from './pickLogoUrl'
import {asText, isRecord} from './readValue'

export type LogoSource = {uri: string}

/** An image view that gets a new source object loads again, so each address keeps its object. */
const sources = new Map<string, LogoSource>()

export function isInlineDataLogoUrl(url: unknown): boolean {
  return isInlineImage(url)
}

export function resolveStableLogoSource(url: unknown, cacheKey?: string | null): LogoSource | null {
  const uri = asText(url).trim()
  if (!uri || isInlineImage(uri)) return null
  const key = cacheKey || 'default'
  const known = sources.get(key)
  if (known?.uri === uri) return known
  const source = {uri}
  sources.set(key, source)
  return source
}

export function themeLogoCacheKey(companyKey?: string | null): string {
  return `theme:${(companyKey || 'global').trim()}`
}

/** Readies the theme's logo for the views; an inline one, which they never draw, is taken out. */
export function primeThemeLogoCache<Theme>(theme: Theme, companyKey?: string | null): Theme {
  if (!isRecord(theme)) return theme
  if (isInlineImage(theme.logoUrl)) return {...theme, logoUrl: ''}
  resolveStableLogoSource(theme.logoUrl, themeLogoCacheKey(companyKey))
  return theme
}

/** What the logo views draw: there is always a packaged logo to fall back on. */
export function resolveThemeLogoSource(logoUrl: unknown, companyKey?: string | null) {
  const appId = matchPackagedAppIdByCompanyKey(companyKey)
  const themeLogo =
    appId === 'pralumextv' ? null : resolveStableLogoSource(logoUrl, themeLogoCacheKey(companyKey))
  return themeLogo ?? resolveHomeOverlayLogoSource(appId)
}
