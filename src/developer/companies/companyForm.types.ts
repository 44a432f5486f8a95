import type {FormField} from '../../ui/form/formField.types'

export type AccessMode = 'open' | 'login' | 'whitelist'

/** What the registration and the editor both hold. Absent texts are empty, absent switches off. */
export type CompanyValues = {
  name: string
  legalName: string
  taxId: string
  contactName: string
  contactEmail: string
  contactPhone: string
  address: string
  country: string
  city: string
  tema: string
  mensaje: string
  logoUrl: string
  /** Null while nobody could say which one holds. */
  authMode: AccessMode | null
  whitelistEnabled: boolean
  blacklistEnabled: boolean
  geofencingIpActivo: boolean
  permitirTvEnVivo: boolean
  permitirRadio: boolean
  permitirSeries: boolean
  permitirPeliculas: boolean
  note: string
  iptvPlaylistUrl: string
  channelLogosUrl: string
  epgUrl: string
  iptvListFormat: string
  panelPrincipalName: string
  panelUserEmail: string
  panelUserPhone: string
  panelUsername: string
  panelPassword: string
  panelPasswordRepeat: string
}

/** Fields below a heading. */
export type FieldGroup<Values extends object> = {
  heading: string
  hint?: string
  /** Sets several fields at once. */
  link?: {label: string; sets: Partial<Values>}
  fields: readonly FormField<Values>[]
}
