/*
 * Describes the customer form as data: its blank values, its fields in groups, and what a change
 * of access mode empties. The person and note groups are plain lists, while the access group is
 * looked up by the company's mode. That same mode is the key of emptiedByMode, so a new mode needs
 * an entry in both tables before the types agree. Field names are tied to the keys of
 * CustomerForm, so a renamed value shows up as a type error here.
 */
import {CUSTOMER_STATUS_OPTIONS, normalizeCustomerStatusValue} from '../../session/customerStatus'
import type {FormField} from '../../ui/form/formField.types'
import type {CompanyAccessMode} from './companyAccessMode'
import type {CustomerFormValues} from './registerCustomer'
import {DEFAULT_ALLOWED_SCREENS} from './screenLimits'

/**
 * Required makes each optional key mandatory, so a blank value is an empty string rather than a
 * missing key.
 */
export type CustomerForm = Required<CustomerFormValues>

/**
 * The limit of screens is kept as text like its neighbours, hence the String around the numeric
 * default.
 */
export const emptyCustomerForm: CustomerForm = {
  fullName: '',
  email: '',
  phone: '',
  documentNumber: '',
  username: '',
  allowedScreens: String(DEFAULT_ALLOWED_SCREENS),
  status: 'active',
  note: '',
  loginPassword: '',
  whitelistIp: '',
}

export const personFields: readonly FormField<CustomerForm>[] = [
  {name: 'fullName', label: 'Nombre completo', placeholder: 'Cliente final', capitals: 'words', isHalf: true},
  {
    name: 'email',
    label: 'Email',
    placeholder: 'cliente@example.com',
    keyboard: 'email-address',
    capitals: 'none',
    isHalf: true,
  },
  {name: 'phone', label: 'Telefono', placeholder: '+57 ...', keyboard: 'phone-pad', isHalf: true},
  {name: 'documentNumber', label: 'Documento', placeholder: 'Identificacion', isHalf: true},
  {
    name: 'allowedScreens',
    label: 'Pantallas permitidas (3-9)',
    kind: 'number',
    placeholder: String(DEFAULT_ALLOWED_SCREENS),
  },
  {
    name: 'status',
    label: 'Estado del cliente',
    kind: 'chips',
    options: CUSTOMER_STATUS_OPTIONS,
    // The chosen chip follows the normalized status, not the raw text in the form, so a status in
    // another spelling can still match an option.
    read: ({status}) => normalizeCustomerStatusValue(status),
  },
]

/** What a customer needs to get in. */
export const accessFields: Record<CompanyAccessMode, readonly FormField<CustomerForm>[]> = {
  open: [],
  login: [
    {
      name: 'username',
      label: 'Usuario login',
      placeholder: 'Letras, números o ambos',
      capitals: 'none',
      isHalf: true,
    },
    {
      name: 'loginPassword',
      label: 'Clave del cliente',
      kind: 'password',
      placeholder: 'Clave para login cliente',
      isHalf: true,
    },
  ],
  whitelist: [
    {
      name: 'whitelistIp',
      label: 'IP del cliente (whitelist)',
      placeholder: 'Ej: 192.168.1.10 o 2001:db8::1',
      capitals: 'none',
    },
  ],
}

export const noteFields: readonly FormField<CustomerForm>[] = [
  {name: 'note', label: 'Nota', kind: 'longText', placeholder: 'Opcional'},
]

/** Empties what the new mode doesn't use. */
export const emptiedByMode: Record<CompanyAccessMode, Partial<CustomerForm>> = {
  login: {whitelistIp: ''},
  open: {loginPassword: '', whitelistIp: ''},
  whitelist: {loginPassword: ''},
}
