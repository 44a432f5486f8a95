import type {ClientAuthConfig} from '../accessMode'

export type CompanyAccessMode = 'open' | 'login' | 'whitelist'

const words: Record<string, CompanyAccessMode | undefined> = {
  open: 'open',
  whitelist: 'whitelist',
  ip_validation: 'whitelist',
  ip: 'whitelist',
}

/** How a company's viewers get in, whatever word the server has for it. */
export function normalizeAuthMode(config: ClientAuthConfig | null | undefined): CompanyAccessMode {
  const word = config?.authMode?.trim().toLowerCase() ?? ''
  if (word === 'open') return 'open'
  return (Object.hasOwn(words, word) && words[word]) || (config?.whitelistEnabled ? 'whitelist' : 'login')
}
