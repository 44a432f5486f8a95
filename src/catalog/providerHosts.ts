import {readBuildSetting} from '../config/buildSettings'
import {foldWord} from '../config/foldText'
import {isRecord} from '../theme/readValue'

type HostRewrite = {aliases: string[]; target: string}

/** `suffix` and `fragment` match a part of the host name, `host` the whole of it. */
type HostPattern = {suffix: string} | {host: string} | {fragment: string}

/** `TOVIX_IPTV_HOST_REWRITES`: [{"aliases": ["old.example", "www.old.example"], "target": "new.example"}] */
export const KNOWN_IPTV_HOST_REWRITES: HostRewrite[] = parseHostRewrites(
  readBuildSetting('TOVIX_IPTV_HOST_REWRITES'),
)

/** `TOVIX_DIRECT_FETCH_HOSTS`: "*.pages.example, raw.example, *playlists*" */
export const DIRECT_FETCH_PUBLIC_HOSTS: HostPattern[] = parseHostPatterns(
  readBuildSetting('TOVIX_DIRECT_FETCH_HOSTS'),
)

export function parseHostRewrites(text: string): HostRewrite[] {
  try {
    const rules: unknown = JSON.parse(text || '[]')
    if (!Array.isArray(rules)) return []
    return rules.filter(isRecord).flatMap(rule => {
      const target = foldWord(rule.target)
      const aliases = Array.isArray(rule.aliases) ? rule.aliases : []
      return target ? [{aliases: aliases.map(foldWord), target}] : []
    })
  } catch {
    return []
  }
}

export function parseHostPatterns(text: string): HostPattern[] {
  return text
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(pattern => /[^*.]/.test(pattern))
    .map(pattern => {
      if (!pattern.startsWith('*')) return {host: pattern}
      return pattern.endsWith('*') ? {fragment: pattern.slice(1, -1)} : {suffix: pattern.slice(1)}
    })
}

export function matchesHostPattern(host: string, pattern: HostPattern): boolean {
  if ('suffix' in pattern) return host.endsWith(pattern.suffix)
  return 'host' in pattern ? host === pattern.host : host.includes(pattern.fragment)
}
