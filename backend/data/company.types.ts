import type {GuideProgram, SampleList} from '../source/sampleList.types'

export interface CompanyProfile {
  clientKey: string
  companyToken: string
  claveEmpresa: string
  name: string
  legalName: string | null
  taxId: string | null
  contactName: string | null
  contactEmail: string | null
  contactPhone: string | null
  country: string | null
  city: string | null
  address: string | null
  fiscalAddress: string | null
  legalRepresentation: string | null
  specialTaxpayer: boolean
  branchName: string | null
  branchAddress: string | null
  branchState: string | null
  branchCity: string | null
  branchPhone: string | null
  panelUsername: string | null
  panelPrincipalName: string | null
  panelUserEmail: string | null
  panelUserPhone: string | null
  tema: string | null
  mensaje: string | null
  logoUrl: string | null
  permitirTvEnVivo: boolean
  permitirSeries: boolean
  permitirPeliculas: boolean
  permitirRadio: boolean
  geofencingIpActivo: boolean
  maintenanceModeActive: boolean
  iptvPlaylistUrl: string | null
  epgUrl: string | null
  channelLogosUrl: string | null
  iptvListFormat: string | null
  status: string
  note: string | null
}

export interface CatalogEntry {
  name: string
  streamUrl: string
  tvgId: string | null
  streamType: string | null
  groupTitle: string | null
  tvgLogo: string | null
  logoUrl: string | null
}

interface Catalog {
  list: SampleList
  /** As the list has them; the company's own logos lie over these. */
  entries: () => CatalogEntry[]
  guide: (nowMs: number) => GuideProgram[]
  updatedAt: string
}

export interface AuthEntry {
  id: number
  entry: string
  listType: string
  customerKey?: string
}

export interface Notice {
  id: number
  usuarioCi: string | null
  notificationType: string
  title: string
  body: string | null
  imageUrl: string | null
  linkUrl: string | null
  linkLabel: string | null
  publishAt: string | null
  expiresAt: string | null
  createdAt: string
  readAt: string | null
  clearedBy: Set<string>
}

export interface CompanyService {
  id: number
  nombre: string
  codigo: string | null
  screensPerService: number
  observacion: string | null
  informacion: string | null
  activo: boolean
  createdAt: string
  updatedAt: string
}

interface Affiliation {
  id: number
  serviceId: number
  quantity: number
}

export interface TvLogin {
  id: number
  usuarioCi: string
  /** Never part of an answer. */
  password: string | null
  passwordReadable: boolean
  nombreClienteUsuario: string
  customerKey: string | null
  /** null follows the services. */
  manualLimit: number | null
  affiliations: Affiliation[]
  tvDigitalActivo: boolean
  seriesActivo: boolean
  peliculasActivo: boolean
  estado: string
}

export interface Customer {
  id: number
  customerKey: string
  fullName: string
  email: string | null
  phone: string | null
  documentType: string | null
  documentNumber: string | null
  username: string | null
  authPreference: string
  /** Holds while the customer has no TV login. */
  allowedScreens: number
  status: string
  plan: string | null
  serviceTier: string | null
  externalCrmId: string | null
  note: string | null
}

export interface Screen {
  id: number
  login: TvLogin
  nombrePantalla: string
  dispositivo: string | null
  creadoEn: string
  actualizadoEn: string
}

export interface DeviceSession {
  id: number
  deviceId: string
  login: TvLogin | null
  screen: Screen | null
  label: string | null
  type: string | null
  ip: string
  userAgent: string | null
  channel: string | null
  codec: string | null
  startedAtMs: number
  /** 0 before the first sign of life, Infinity for a sample device that is always on. */
  lastSeenMs: number
}

/** A channel that was tuned in, or how far somebody got in a title. */
export interface Play {
  tunedIn: boolean
  deviceId: string
  usuarioCi: string | null
  contentKind: string
  title: string
  streamKey: string
  atMs: number
  seconds: number
  durationSec: number | null
}

export interface Pin {
  streamKey: string
  transport: string | null
  verdict: string | null
  name: string | null
  streamType: string | null
}

interface ProviderStream {
  usuarioCi: string
  channelName: string | null
  count: number
}

export interface Company extends CompanyProfile {
  id: number
  /** Counts what the company has had, for `newId`. */
  lastNumber: number
  createdAt: string
  updatedAt: string
  /** Served as if by an older backend. */
  isOlder: boolean
  panelPassword: string | null
  look: Record<string, unknown> | null
  lookUpdatedAt: string | null
  catalog: Catalog | null
  /** By stream address in lower case. */
  ownLogos: Map<string, string>
  authMode: string
  whitelistEnabled: boolean
  blacklistEnabled: boolean
  authEntries: AuthEntry[]
  notices: Notice[]
  services: CompanyService[]
  logins: TvLogin[]
  /** A function, because the largest sample has 50,000 and few readers. */
  customers: () => Customer[]
  screens: Screen[]
  devices: DeviceSession[]
  plays: Play[]
  provider: {answers: boolean; streams: ProviderStream[]}
  pins: {items: Map<string, Pin>; useValidatedCatalog: boolean; validatedKinds: string[]}
  integration: Integration | null
}

export interface Integration {
  mode: 'webhook' | 'json_api'
  crm: Record<string, unknown> | null
  json: Record<string, unknown> | null
}
