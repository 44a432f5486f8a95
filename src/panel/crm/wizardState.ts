import {buildPublicWebhookEntradaUrl} from '../../config/crmLinks'
import type {CrmCredentials, CrmTestResult, JsonSource} from './crmActions'
import type {CompanyIntegrationApiBundle, CrmImportResult} from './crmOperations'

export type WizardState = CrmCredentials &
  JsonSource & {
    step: 1 | 2 | 3 | 4
    mode: 'webhook' | 'json_api' | null
    crmName: string
    testResult: CrmTestResult | null
    importResult: CrmImportResult | null
    /** What the company has set up so far. */
    bundle: CompanyIntegrationApiBundle | null
  }

export function isIntegrationConfigured(bundle: CompanyIntegrationApiBundle | null): boolean {
  const {crm, json} = bundle ?? {}
  return (
    Boolean(crm?.active && (crm.hasInboundKey || crm.inboundApiKey)) ||
    Boolean(json?.active && json.jsonUrl?.trim())
  )
}

export function emptyWizard(companyName: string): WizardState {
  return {
    step: 1,
    mode: null,
    crmName: companyName.trim() && `${companyName.trim()} CRM`,
    jsonUrl: '',
    bearerToken: '',
    inboundToken: '',
    webhookUrl: '',
    testResult: null,
    importResult: null,
    bundle: null,
  }
}

/** Where a company's wizard opens: at its credentials, once it has some. */
export function openWizard(
  companyKey: string,
  companyName: string,
  bundle: CompanyIntegrationApiBundle | null,
): WizardState {
  const empty = {...emptyWizard(companyName), bundle}
  if (!isIntegrationConfigured(bundle)) return empty
  const {crm, json, integrationMode} = bundle ?? {}
  return {
    ...empty,
    step: 3,
    mode: integrationMode === 'json_api' ? 'json_api' : 'webhook',
    crmName: crm?.crmLabel || empty.crmName,
    inboundToken: crm?.inboundApiKey ?? '',
    webhookUrl: crm?.inboundWebhookEntradaUrl?.trim() || buildPublicWebhookEntradaUrl(companyKey),
    jsonUrl: json?.jsonUrl ?? '',
    bearerToken: (json?.authHeaderValue ?? '').trim().replace(/^bearer\s+/i, ''),
  }
}

/** A good test speaks only for the address and the token that it was made with. */
export function typeInWizard(now: WizardState, typed: Partial<JsonSource & {crmName: string}>): WizardState {
  const changesSource = typed.jsonUrl !== undefined || typed.bearerToken !== undefined
  return {...now, ...typed, ...(changesSource && {testResult: null, importResult: null})}
}
