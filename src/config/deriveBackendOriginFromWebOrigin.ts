import {API_BASE, DOMAIN_COMPANY_MAP, TOVIX_DOMAIN_BASE} from './appEnvironment'
import {isPrivateOrLocalApiBase} from './hostClasses'
import {normalizeApiBase, stripTrailingSlashes} from './normalizeApiBase'

/** "tovix-acme.tv.example" has its backend at "tovix-backend-acme.tv.example"; empty outside that scheme. */
export function deriveBackendOriginFromWebOrigin(origin: unknown): string {
  const webOrigin = stripTrailingSlashes(origin)
  const host = readHost(webOrigin)
  if (!host) return ''
  if (host.startsWith('tovix-backend')) return normalizeApiBase(webOrigin)

  const domainBase = TOVIX_DOMAIN_BASE.replace(/^\.+/, '')
  const tenantDomain = (prefix: string) => {
    if (domainBase && host.endsWith(`.${domainBase}`)) return domainBase
    return host.startsWith(`${prefix}.`) ? host.slice(prefix.length + 1) : ''
  }
  const backend = (name: string, domain: string) => normalizeApiBase(`https://${name}.${domain}`)

  if ((host === 'tovix' || host.startsWith('tovix.')) && tenantDomain('tovix')) {
    return backend('tovix-backend', tenantDomain('tovix'))
  }
  if (host.startsWith('tovix-demo.') && tenantDomain('tovix-demo')) {
    return backend('tovix-backend-demo', tenantDomain('tovix-demo'))
  }
  if (host.startsWith('tovix-demo-') && domainBase) return backend('tovix-backend-demo', domainBase)

  const label = host.match(/^tovix-([a-z0-9-]+)\../)?.[1]
  if (label && label !== 'backend' && !label.startsWith('backend-') && tenantDomain(`tovix-${label}`)) {
    return backend(`tovix-backend-${label}`, tenantDomain(`tovix-${label}`))
  }
  return DOMAIN_COMPANY_MAP[host] && API_BASE && !isPrivateOrLocalApiBase(API_BASE) ? API_BASE : ''
}

function readHost(origin: string) {
  try {
    return new URL(/^http/i.test(origin) ? origin : `https://${origin}`).hostname.toLowerCase()
  } catch {
    return ''
  }
}
