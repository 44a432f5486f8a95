import {NATIVE_COMPANY_HOSTNAME, TOVIX_DEMO_APP_SLUG, TOVIX_DOMAIN_BASE} from './appEnvironment'
import {stripTrailingSlashes} from './normalizeApiBase'

/** The public host names under which a device asks for its company, likeliest first. */
export function resolveNativeBootstrapHostnames(): string[] {
  const own = stripTrailingSlashes(NATIVE_COMPANY_HOSTNAME)
    .toLowerCase()
    .replace(/^https?:\/\//, '')
  return unique([own, ...buildNativeBootstrapHostnameCandidates()])
}

export function buildNativeBootstrapHostnameCandidates(
  appSlug = TOVIX_DEMO_APP_SLUG,
  domainBase = TOVIX_DOMAIN_BASE,
): string[] {
  const slug = appSlug.trim().toLowerCase()
  const domain = domainBase.trim().toLowerCase().replace(/^\.+/, '')
  if (!slug) return []

  const labels = [slug]
  const withoutTv = slug.endsWith('tv') ? slug.slice(0, -2) : ''
  if (withoutTv) labels.push(`tovix-${withoutTv}`, `tovix-demo-${withoutTv}`)
  labels.push(`tovix-${slug}`, `tovix-demo-${slug}`)
  return unique(labels.flatMap(label => (domain ? [`${label}.${domain}`, label] : [label])))
}

function unique(names: string[]) {
  return [...new Set(names.map(name => name.trim()).filter(Boolean))]
}
