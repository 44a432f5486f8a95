/*
 * Builds company, login, customer and notice records from defaults, so that a caller passes just
 * what differs. Ids of logins and notices come from a counter kept on the company, while
 * makeCompany and makeCustomer take theirs from the caller. In the last three makers the changes
 * are spread at the end and win over every default, the id included.
 */
import type {Company, CompanyProfile, Customer, Notice, TvLogin} from './company.types'

/**
 * The counter has to stay below this number. For company 2 the 1,000,000th id would be 3,000,000,
 * which companyIdOf reads as company 3.
 */
const idsPerCompany = 1_000_000

/** Ids of customers, logins, notices … tell their company, so that a change by id finds it at once. */
export function newId(company: Company): number {
  // The increment comes before the read, so company 3 starts at 3,000,001 and no number is handed
  // out twice.
  return company.id * idsPerCompany + ++company.lastNumber
}

/**
 * Drops the running number: 3,500,012 gives 3.
 */
export const companyIdOf = (id: number) => Math.floor(id / idsPerCompany)

/**
 * Fields listed after the spread profile, such as authMode, panelPassword and catalog, start the
 * same whatever the profile holds; callers set them afterwards.
 */
export function makeCompany(id: number, profile: Partial<CompanyProfile>): Company {
  const now = new Date().toISOString()
  // Made outside the accessor below, so that each call of customers() answers the same array and
  // what is pushed to it stays.
  const customers: Customer[] = []
  return {
    id,
    lastNumber: 0,
    createdAt: now,
    updatedAt: now,
    clientKey: '',
    companyToken: '',
    claveEmpresa: '',
    name: '',
    legalName: null,
    taxId: null,
    contactName: null,
    contactEmail: null,
    contactPhone: null,
    country: null,
    city: null,
    address: null,
    fiscalAddress: null,
    legalRepresentation: null,
    specialTaxpayer: false,
    branchName: null,
    branchAddress: null,
    branchState: null,
    branchCity: null,
    branchPhone: null,
    panelUsername: null,
    panelPrincipalName: null,
    panelUserEmail: null,
    panelUserPhone: null,
    tema: null,
    mensaje: null,
    logoUrl: null,
    permitirTvEnVivo: true,
    permitirSeries: true,
    permitirPeliculas: true,
    permitirRadio: true,
    geofencingIpActivo: false,
    maintenanceModeActive: false,
    iptvPlaylistUrl: null,
    epgUrl: null,
    channelLogosUrl: null,
    iptvListFormat: null,
    status: 'active',
    note: null,
    ...profile,
    isOlder: false,
    panelPassword: null,
    look: null,
    lookUpdatedAt: null,
    catalog: null,
    ownLogos: new Map(),
    authMode: 'login',
    whitelistEnabled: false,
    blacklistEnabled: false,
    authEntries: [],
    notices: [],
    services: [],
    logins: [],
    // A function rather than an array, so that a company can put in one that builds its list on
    // first use.
    customers: () => customers,
    screens: [],
    devices: [],
    plays: [],
    provider: {answers: true, streams: []},
    pins: {items: new Map(), useValidatedCatalog: false, validatedKinds: []},
    integration: null,
  }
}

/**
 * An id is drawn from the company even when the changes bring their own. The sign-in name doubles
 * as the display name until the changes give another.
 */
export function makeLogin(company: Company, usuarioCi: string, changes: Partial<TvLogin> = {}): TvLogin {
  return {
    id: newId(company),
    usuarioCi,
    password: null,
    passwordReadable: false,
    nombreClienteUsuario: usuarioCi,
    customerKey: null,
    manualLimit: null,
    affiliations: [],
    tvDigitalActivo: true,
    seriesActivo: true,
    peliculasActivo: true,
    estado: 'activo',
    ...changes,
  }
}

/**
 * The key follows the id argument: 2500001 gives `cli-2500001`. An id within the changes would not
 * alter it.
 */
export function makeCustomer(id: number, fullName: string, changes: Partial<Customer> = {}): Customer {
  return {
    id,
    customerKey: `cli-${id}`,
    fullName,
    email: null,
    phone: null,
    documentType: null,
    documentNumber: null,
    username: null,
    authPreference: 'login',
    allowedScreens: 3,
    status: 'active',
    plan: null,
    serviceTier: null,
    externalCrmId: null,
    note: null,
    ...changes,
  }
}

export function makeNotice(company: Company, title: string, changes: Partial<Notice> = {}): Notice {
  return {
    id: newId(company),
    usuarioCi: null,
    notificationType: 'announcement',
    title,
    body: null,
    imageUrl: null,
    linkUrl: null,
    linkLabel: null,
    publishAt: null,
    expiresAt: null,
    createdAt: new Date().toISOString(),
    readAt: null,
    clearedBy: new Set(),
    ...changes,
  }
}
