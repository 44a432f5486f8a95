import {readBooleanWord, readBuildSetting, readEnvironment} from './buildSettings'
import {filterDomainCompanyMapForPackagedApp, resolveDeployCompanyTokenForPackagedApp} from './companyTokens'
import {envFirst} from './envFirst'
import {log} from './log'
import {normalizeApiBase, stripTrailingSlashes} from './normalizeApiBase'
import {parseDomainCompanyMap} from './parseDomainCompanyMap'

const backendSetting = envFirst(['TOVIX_BACKEND', 'TOVIX_BACKEND_ORIGIN', 'API_BASE'])
const companyTokenSetting = envFirst(['TOVIX_COMPANY_TOKEN', 'DEFAULT_COMPANY_TOKEN'])
const backendBase = normalizeApiBase(backendSetting)

export const PANEL_BACKEND_BASE = normalizeApiBase(envFirst(['TOVIX_PANEL_BACKEND', 'TOVIX_BACKEND_ORIGIN']))
export const LOCAL_BACKEND_BASE = normalizeApiBase(
  readEnvironment('TOVIX_LOCAL_BACKEND') || 'http://localhost:4100',
)

export const TOVIX_DEMO_APP_SLUG = envFirst(['TOVIX_DEMO_APP', 'TOVIX_APP'])
export const TOVIX_DOMAIN_BASE = envFirst(['TOVIX_DOMAIN_BASE']) || 'tovix.example'

export const FREE_INSTANCE_API_BASE =
  backendBase ||
  normalizeApiBase(envFirst(['TOVIX_DEMO_ORIGIN', 'TOVIX_WEB_ORIGIN'])) ||
  buildDemoPublicOrigin()
export const API_BASE = backendBase || FREE_INSTANCE_API_BASE

export const DEFAULT_COMPANY_TOKEN = resolveDeployCompanyTokenForPackagedApp(companyTokenSetting)
export const FREE_INSTANCE_COMPANY_KEY = readEnvironment('TOVIX_DEMO_COMPANY_KEY')
export const DOMAIN_COMPANY_MAP = filterDomainCompanyMapForPackagedApp(
  parseDomainCompanyMap(envFirst(['TOVIX_DOMAIN_COMPANY_MAP'])),
)

/** The backend and the hosts as the build saw them, whatever the page says. */
export const BUILD_BACKEND_BASE = normalizeApiBase(readBuildSetting('TOVIX_BACKEND'))
export const PLAYLIST_PROXY_ORIGIN = normalizeApiBase(readBuildSetting('TOVIX_PLAYLIST_PROXY_ORIGIN'))
export const NATIVE_COMPANY_HOSTNAME = readBuildSetting('TOVIX_NATIVE_COMPANY_HOSTNAME')

export const NATIVE_DEV_API_FALLBACK = normalizeApiBase(
  readBuildSetting('TOVIX_DEMO_BACKEND_ORIGIN') || 'https://tovix-backend-demo.tovix.example',
)
export const NATIVE_PROD_API_FALLBACK = normalizeApiBase(
  readBuildSetting('TOVIX_PRODUCTION_BACKEND_ORIGIN') || 'https://tovix-backend.tovix.example',
)
export const PLAYLIST_FETCH_REMOTE_BACKENDS = [NATIVE_DEV_API_FALLBACK, NATIVE_PROD_API_FALLBACK]

/** Without a trailing "/". */
export const WEB_APP_PUBLIC_ORIGIN = stripTrailingSlashes(readEnvironment('TOVIX_WEB_ORIGIN'))

/** Of the platform itself, for those who run a company's panel. */
export const PLATFORM_DOCS_URL = readEnvironment('TOVIX_DOCS_URL') || `https://docs.${TOVIX_DOMAIN_BASE}`
export const PLATFORM_SUPPORT_EMAIL = readEnvironment('TOVIX_SUPPORT_EMAIL') || `soporte@${TOVIX_DOMAIN_BASE}`

export const ENV_ENABLE_TV = readBooleanWord(readEnvironment('TOVIX_ENABLE_TV'))
export const ENV_ENABLE_SERIES = readBooleanWord(readEnvironment('TOVIX_ENABLE_SERIES'))
export const ENV_ENABLE_MOVIES = readBooleanWord(readEnvironment('TOVIX_ENABLE_MOVIES'))
export const ENV_ENABLE_RADIO = readBooleanWord(readEnvironment('TOVIX_ENABLE_RADIO'))

const isOn = (name: string) => readBooleanWord(readBuildSetting(name)) === true
const isNotOff = (name: string) => readBooleanWord(readBuildSetting(name)) !== false

export const isLocalBackendDevMode = () => isOn('TOVIX_USE_LOCAL_BACKEND')
export const isDirectPlaybackEnabled = () => isNotOff('TOVIX_DIRECT_PLAYBACK')
export const isSingleTransportAuditEnabled = () => isNotOff('TOVIX_SINGLE_TRANSPORT_AUDIT')
export const isBackendStreamFallbackEnabled = () => isOn('TOVIX_BACKEND_STREAM_FALLBACK')

/** The address of a platform web app: "acmetv" under "tv.example" is https://acmetv.tv.example/. */
export function buildDemoPublicOrigin(slug = TOVIX_DEMO_APP_SLUG, domain = TOVIX_DOMAIN_BASE): string {
  const name = slug.trim()
  const domainBase = domain.trim().replace(/^\.+/, '')
  if (!name) return ''
  if (/^https?:\/\//i.test(name)) return normalizeApiBase(name)
  return normalizeApiBase(
    name.includes('.') || !domainBase ? `https://${name}` : `https://${name}.${domainBase}`,
  )
}

if (process.env.NODE_ENV !== 'production' && !backendBase) {
  log.warn(
    '[tovix-frontend][env] Defina TOVIX_BACKEND con la URL de GraphQL sin "/graphql". ' +
      'Las listas IPTV son por empresa en BD, no por variable M3U global.',
  )
}
if (isOn('TOVIX_ENV_DEBUG')) {
  const isSet = (value: string) => (value ? '(set)' : 'unset')
  const lines = {
    'TOVIX_BACKEND(raw)': isSet(backendSetting),
    'TOVIX_COMPANY_TOKEN(raw)': isSet(companyTokenSetting),
    'API_BASE(resolved)': API_BASE,
    FREE_INSTANCE_API_BASE,
    TOVIX_DEMO_APP_SLUG: TOVIX_DEMO_APP_SLUG || 'unset',
    TOVIX_DOMAIN_BASE: TOVIX_DOMAIN_BASE || 'unset',
    DEFAULT_COMPANY_TOKEN: isSet(DEFAULT_COMPANY_TOKEN),
    FREE_INSTANCE_COMPANY_KEY: isSet(FREE_INSTANCE_COMPANY_KEY),
    'DOMAIN_COMPANY_MAP keys': Object.keys(DOMAIN_COMPANY_MAP).join(', '),
  }
  for (const [name, value] of Object.entries(lines)) log.info(`[tovix-frontend][env] ${name}=${value}`)
}
