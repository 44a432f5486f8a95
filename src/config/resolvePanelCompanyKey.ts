/**
 * Finds a company's key: a string is trimmed, and an object gives the first of its three fields
 * that isn't blank, or "".
 */
type CompanyKeys = {clientKey?: string | null; companyToken?: string | null; claveEmpresa?: string | null}

export function resolvePanelCompanyKey(company: CompanyKeys | string | null | undefined): string {
  if (typeof company === 'string') return company.trim()
  const keys = [company?.clientKey, company?.companyToken, company?.claveEmpresa]
  return keys.map(key => String(key ?? '').trim()).find(Boolean) ?? ''
}
