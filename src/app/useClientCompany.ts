import {DEFAULT_COMPANY_TOKEN} from '../config/appEnvironment'
import {resolveApiBase} from '../config/resolveApiBase'
import {type CompanyBootstrapState, useCompanyBootstrap} from '../session/useCompanyBootstrap'

export type ClientCompany = ReturnType<typeof useClientCompany>

/** The company that this client serves, and the way to its backend. */
export function useClientCompany() {
  const company = useCompanyBootstrap()
  const companyKey = resolveCompanyKey(company)
  return {
    ...company,
    /** Whatever named it; empty for a client that plays only its viewer's own lists. */
    companyKey,
    apiBase: resolveApiBase(companyKey),
  }
}

type CompanyNames = Pick<CompanyBootstrapState, 'resolvedCompanyKey' | 'routeCompanyKey' | 'config'>

function resolveCompanyKey(company: CompanyNames): string {
  const keys = [company.resolvedCompanyKey, company.routeCompanyKey, company.config.companyKey]
  return [...keys, DEFAULT_COMPANY_TOKEN].map(key => key?.trim()).find(Boolean) ?? ''
}
