/*
 * Turns what a page address tells into a company key, and a company back into the web address
 * where it is reached. Inward, the first source that gives a non-empty text wins. Outward, the
 * present page and the host map come before an address built from a slug. Both directions share
 * the host lookup, and an empty string means "nothing found" throughout, which is why the sources
 * can be chained with "||".
 */
import {readPageAddress} from '../platform/pageAddress'
import {
  buildDemoPublicOrigin,
  DEFAULT_COMPANY_TOKEN,
  DOMAIN_COMPANY_MAP,
  FREE_INSTANCE_COMPANY_KEY,
  TOVIX_DEMO_APP_SLUG,
  TOVIX_DOMAIN_BASE,
  WEB_APP_PUBLIC_ORIGIN,
} from './appEnvironment'
import {decodeOrKeep} from './decodeOrKeep'
import {foldWord, slugify} from './foldText'
import {stripTrailingSlashes} from './normalizeApiBase'
import {readCompanyKeyFromQuery} from './webCompanyLookup'

/**
 * First path segments that are pages and so can't be company keys. They are compared in lower
 * case, so entries here must be lower case too.
 */
const pathsOfTheAppItself = ['panel', 'developer', 'empresa']

/** The company that a page address names; empty when it names none. */
export function resolveCompanyKeyFromWebSync(
  page: {searchParams?: URLSearchParams | string; hostname?: string; pathname?: string} = {},
): string {
  // The order is the rule: a key in the query beats the path, the path beats the host name, and
  // the default comes last.
  return (
    readCompanyKeyFromQuery(page.searchParams) ||
    readCompanyKeyFromPath(page.pathname ?? '') ||
    resolveCompanyTokenByHostname(page.hostname) ||
    DEFAULT_COMPANY_TOKEN
  )
}

function readCompanyKeyFromPath(pathname: string) {
  // "/acme/tv" gives "acme", while "/Panel/x" gives an empty string and lets the host name decide.
  const segment = pathname.trim().replace(/^\/+/, '').split('/')[0].trim()
  return pathsOfTheAppItself.includes(segment.toLowerCase()) ? '' : decodeOrKeep(segment)
}

export function resolveCompanyTokenByHostname(hostname: unknown): string {
  const host = foldWord(hostname)
  // Without the own-property test a host called "constructor" would find an inherited function,
  // and trim would throw.
  return Object.hasOwn(DOMAIN_COMPANY_MAP, host) ? DOMAIN_COMPANY_MAP[host].trim() : ''
}

/** The company that a device knows without asking. */
export function resolveNativeCompanyKeySync(): string {
  return (DEFAULT_COMPANY_TOKEN || FREE_INSTANCE_COMPANY_KEY).trim()
}

/** The part of a host name that stands for a company. */
export function deriveCompanyHostSlug(companyKey?: string | null, name?: string | null): string {
  // "mi_empresa__7" is cut to "mi_empresa" and becomes "mi-empresa". "cmp_12__7" is cut to
  // "cmp_12", counts as generated, and gives way to the slug of the name.
  const base = (companyKey ?? '').trim().toLowerCase().split('__')[0]
  const isGenerated = /^cmp_\d/.test(base)
  const slug = base && !isGenerated ? base.replaceAll('_', '-') : slugify(name ?? '')
  return slug
    .replace(/[^a-z0-9-]/g, '')
    .replace(/-+/g, '-')
    .slice(0, 48)
}

/** Where a company's own web app is reached, without a trailing "/"; empty when nothing tells. */
export function resolveCompanyPublicOrigin(company: {
  companyToken?: string | null
  clientKey?: string | null
  name?: string | null
}): string {
  const key = (company.companyToken || company.clientKey || '').trim()
  if (!key) return ''

  const page = readPageAddress()
  // A company may have several hosts in the map; the one being visited is kept rather than the
  // first in the map.
  if (page && resolveCompanyTokenByHostname(page.hostname) === key) return stripTrailingSlashes(page.origin)
  const mappedHost = Object.keys(DOMAIN_COMPANY_MAP).find(host => DOMAIN_COMPANY_MAP[host] === key)
  if (mappedHost)
    return mappedHost.startsWith('http') ? stripTrailingSlashes(mappedHost) : `https://${mappedHost}`

  const slug = deriveCompanyHostSlug(key, company.name)
  if (slug && TOVIX_DEMO_APP_SLUG && TOVIX_DOMAIN_BASE) {
    return stripTrailingSlashes(buildDemoPublicOrigin(`${TOVIX_DEMO_APP_SLUG}-${slug}`, TOVIX_DOMAIN_BASE))
  }
  // With no slug address to build, the app's own origin stands for the default company alone.
  return key === DEFAULT_COMPANY_TOKEN ? WEB_APP_PUBLIC_ORIGIN : ''
}
