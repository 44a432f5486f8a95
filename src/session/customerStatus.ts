import {foldWord} from '../config/foldText'

export type CustomerStatus = 'active' | 'inactive' | 'suspended'

export const CUSTOMER_STATUS_OPTIONS: {value: CustomerStatus; label: string; bg: string; color: string}[] = [
  {value: 'active', label: 'Activo', bg: '#ecfdf5', color: '#047857'},
  {value: 'inactive', label: 'Inactivo', bg: '#f1f5f9', color: '#475569'},
  {value: 'suspended', label: 'Suspendido', bg: '#fef2f2', color: '#b91c1c'},
]

/** Forms, files and operators' own systems write a state in many ways. */
export function normalizeCustomerStatusValue(value: unknown): CustomerStatus {
  const word = foldWord(value)
  if (['inactive', 'inactivo', '0', 'false', 'disabled'].includes(word)) return 'inactive'
  if (['suspended', 'suspendido', 'cancelled', 'cancelado'].includes(word)) return 'suspended'
  return 'active'
}

export function customerStatusDisplay(value: unknown): {label: string; bg: string; color: string} {
  const status = normalizeCustomerStatusValue(value)
  const {label, bg, color} = CUSTOMER_STATUS_OPTIONS.find(option => option.value === status)!
  return {label, bg, color}
}
