import {buildPublicWebhookEntradaUrl} from '../../config/crmLinks'
import type {CrmTestResult, JsonSource} from './crmActions'
import type {CompanyIntegrationApiBundle, CrmImportResult} from './crmOperations'

export type WizardState = JsonSource & {
  step: 1 | 2 | 3 | 4
  mode: 'webhook' | 'json_api' | null
  crmName: string
  testResult: CrmTestResult | null
  importResult: CrmImportResult | null
  /** What the company has set up, as it was read or last saved. */
  bundle: CompanyIntegrationApiBundle | null
}

/** What a CRM needs to reach the platform. */
export function readCredentials(companyKey: string, bundle: CompanyIntegrationApiBundle | null) {
  const {inboundApiKey, inboundWebhookEntradaUrl} = bundle?.crm ?? {}
  return {
    inboundToken: inboundApiKey ?? '',
    webhookUrl: inboundWebhookEntradaUrl?.trim() || buildPublicWebhookEntradaUrl(companyKey),
  }
}

/** Lays what was saved over what is known. What an answer leaves out stays. */
export function learnIntegration(
  known: CompanyIntegrationApiBundle | null,
  {integrationMode, crm, json}: CompanyIntegrationApiBundle,
): CompanyIntegrationApiBundle {
  return {
    integrationMode: integrationMode || known?.integrationMode,
    crm: {...known?.crm, ...pickGiven(crm)},
    json: {...known?.json, ...pickGiven(json)},
  }
}

const pickGiven = (answer: object | null | undefined) =>
  Object.fromEntries(Object.entries(answer ?? {}).filter(([, value]) => value != null && value !== ''))

/** As others have left it by now: whoever removed it took the credentials with it. */
export const learnNewest = (
  known: CompanyIntegrationApiBundle | null,
  newest: CompanyIntegrationApiBundle | null,
) => (newest && isIntegrationConfigured(newest) ? learnIntegration(known, newest) : newest)

const listShown = ({step, mode, crmName, jsonUrl, bearerToken}: WizardState) =>
  [step, mode, crmName, jsonUrl, bearerToken].map(value => String(value).trim()).join('\n')

export function isSameIntegration(
  one: CompanyIntegrationApiBundle | null,
  other: CompanyIntegrationApiBundle | null,
): boolean {
  const describe = (bundle: CompanyIntegrationApiBundle | null) =>
    `${listShown(openWizard('', bundle))}\n${bundle?.crm?.inboundApiKey ?? ''}`
  return describe(one) === describe(other)
}

/** What others have set up since shows. Who has typed or chosen something goes on with it. */
export function renewWizard(
  now: WizardState,
  companyName: string,
  newest: CompanyIntegrationApiBundle | null,
): WizardState {
  const bundle = learnNewest(now.bundle, newest)
  const isUntouched = listShown(now) === listShown(openWizard(companyName, now.bundle))
  if (isUntouched) return openWizard(companyName, bundle)
  return {...(newest ? takeNewest(now, companyName, newest) : now), bundle}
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
    testResult: null,
    importResult: null,
    bundle: null,
  }
}

/** Where a company's wizard opens: at its credentials, once it has some. */
export function openWizard(companyName: string, bundle: CompanyIntegrationApiBundle | null): WizardState {
  const empty = {...emptyWizard(companyName), bundle}
  if (!isIntegrationConfigured(bundle)) return empty
  const {crm, json, integrationMode} = bundle ?? {}
  return {
    ...empty,
    step: 3,
    mode: integrationMode === 'json_api' ? 'json_api' : 'webhook',
    crmName: crm?.crmLabel || empty.crmName,
    jsonUrl: json?.jsonUrl ?? '',
    bearerToken: (json?.authHeaderValue ?? '').trim().replace(/^bearer\s+/i, ''),
  }
}

/** What was left as it was read may be old by now: where `newest` has another word, that one holds. */
export function takeNewest(
  now: WizardState,
  companyName: string,
  newest: CompanyIntegrationApiBundle,
): WizardState {
  const read = openWizard(companyName, now.bundle)
  const {crmName, jsonUrl, bearerToken} = openWizard(companyName, learnIntegration(now.bundle, newest))
  // An address and its token belong together.
  const isSourceTyped = now.jsonUrl !== read.jsonUrl || now.bearerToken !== read.bearerToken
  const isSourceSame = now.jsonUrl === jsonUrl && now.bearerToken === bearerToken
  return {
    ...(isSourceTyped || isSourceSame ? now : typeInWizard(now, {jsonUrl, bearerToken})),
    ...(now.crmName === read.crmName && {crmName}),
  }
}

/** A good test speaks only for the address and the token that it was made with. */
export function typeInWizard(now: WizardState, typed: Partial<JsonSource & {crmName: string}>): WizardState {
  const changesSource = typed.jsonUrl !== undefined || typed.bearerToken !== undefined
  return {...now, ...typed, ...(changesSource && {testResult: null, importResult: null})}
}
