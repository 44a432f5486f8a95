import type {CustomerRecord} from './customerRecords'

export type CustomerStatus = 'active' | 'inactive' | 'suspended'

export const CUSTOMER_STATUS_OPTIONS: readonly {value: CustomerStatus; label: string}[] = [
  {value: 'active', label: 'Activo'},
  {value: 'inactive', label: 'Inactivo'},
  {value: 'suspended', label: 'Suspendido'},
]

const otherWords: Record<string, CustomerStatus | undefined> = {
  inactive: 'inactive',
  inactivo: 'inactive',
  '0': 'inactive',
  false: 'inactive',
  disabled: 'inactive',
  suspended: 'suspended',
  suspendido: 'suspended',
  cancelled: 'suspended',
  cancelado: 'suspended',
}

export function normalizeCustomerStatusValue(value: unknown): CustomerStatus {
  const word = String(value ?? '')
    .trim()
    .toLowerCase()
  return (Object.hasOwn(otherWords, word) && otherWords[word]) || 'active'
}

const badges = {
  active: {label: 'Activo', bg: '#ecfdf5', color: '#047857'},
  inactive: {label: 'Inactivo', bg: '#f1f5f9', color: '#475569'},
  suspended: {label: 'Suspendido', bg: '#fef2f2', color: '#b91c1c'},
} as const

export const customerStatusDisplay = (value: unknown) => badges[normalizeCustomerStatusValue(value)]

/** What a customer has: the server's summary, else the plan and its number in the CRM. */
export function customerPlanDisplay(customer: CustomerRecord): string {
  const summary = customer.servicesSummary?.trim()
  if (summary) return summary
  const plan = customer.plan?.trim() || customer.serviceTier?.trim()
  const crmId = customer.externalCrmId?.trim()
  return plan && crmId && plan !== crmId ? `${plan} · CRM: ${crmId}` : plan || crmId || '—'
}
