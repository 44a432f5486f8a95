import {API_BASE} from './appEnvironment'
import {normalizeApiBase, stripTrailingSlashes} from './normalizeApiBase'
import {
  applyWebSameOriginIfNeeded,
  browserPublicOriginBase,
  coerceNativeApiBase,
  resolveApiBase,
} from './resolveApiBase'

/** Where a company's CRM posts its customers, unless the server names an address of its own. */
export function buildPublicWebhookEntradaUrl(companyKey?: string | null): string {
  const key = companyKey?.trim() ?? ''
  const base =
    browserPublicOriginBase() ||
    coerceNativeApiBase(
      applyWebSameOriginIfNeeded(normalizeApiBase(API_BASE).replace(/tovix-backend-demo\./i, 'tovix-demo.')),
    )
  const origin = stripTrailingSlashes(base)
  return key && origin ? `${origin}/webhooks/entrada?key=${encodeURIComponent(key)}` : ''
}

export function resolveCrmApiDocsUrl(
  companyKey?: string | null,
  crm?: {crmApiDocsUrl?: string | null} | null,
): string {
  const base = stripTrailingSlashes(resolveApiBase(companyKey)).replace(/\/graphql$/i, '')
  return crm?.crmApiDocsUrl?.trim() || (base && `${base}/api/docs`)
}
