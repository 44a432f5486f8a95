/*
 * Lists the TV logins of a company and sends the mutations that add a login, change its clave or
 * allow an address. All of it goes through requestPanelField. The reader asks for a single page
 * when the caller narrows the list, and otherwise walks the list page by page into one array. Each
 * mutation pairs a table of variable types, handed to writeDocument, with variables of the same
 * names, so the two must change together.
 */
import {requestPanelField} from '../../config/requestField'
import {writeDocument} from '../../config/writeDocument'

/** A TV login as the list of credentials has it. */
export type PanelCustomerCredential = {
  loginId: number
  customerKey: string | null
  /** The TV user name. */
  usuarioCi: string
  hasPassword: boolean
  passwordReadable: boolean
  /** The server knows no customer to whom it belongs. */
  orphan: boolean
}

type CredentialOptions = {
  search?: string
  usuarioCi?: string
  filter?: string
  limit?: number
  offset?: number
  signal?: AbortSignal
}

const PAGE_SIZE = 2000
const LONGEST_PAGE = 20_000
const MOST_READ = 50_000

const DOCUMENT = `query ($k: String!, $search: String, $usuarioCi: String, $filter: String, $lim: Int, $off: Int) {
  panelCustomerCredentials(companyKey: $k, search: $search, usuarioCi: $usuarioCi, filter: $filter, limit: $lim, offset: $off) {
    loginId customerKey usuarioCi hasPassword passwordReadable orphan
  }
}`

/** The whole list, or one page where something is asked for. */
export async function fetchPanelCustomerCredentials(
  companyKey: string,
  {search, usuarioCi, filter, limit = 0, offset = 0, signal}: CredentialOptions = {},
): Promise<PanelCustomerCredential[]> {
  // A limit of 50,000 is cut to 20,000; zero or a negative one gives pages of 2,000.
  const pageSize = limit > 0 ? Math.min(limit, LONGEST_PAGE) : PAGE_SIZE
  const askPage = async (off: number) => {
    const page = await requestPanelField<PanelCustomerCredential[]>('panelCustomerCredentials', DOCUMENT, {
      variables: {
        k: companyKey,
        search: search || null,
        usuarioCi: usuarioCi || null,
        filter: filter || null,
        lim: pageSize,
        off,
      },
    })
    // Whatever isn't an array counts as an empty page, which also ends the walk below.
    return Array.isArray(page) ? page : []
  }
  // An offset alone doesn't lead here: without a search, a user name, a filter or a positive limit
  // the walk starts at 0. A negative or NaN offset becomes 0.
  if (search || usuarioCi || filter || limit > 0) return askPage(Math.max(0, Number(offset) || 0))

  const credentials: PanelCustomerCredential[] = []
  // No limit was given here, so the offsets run 0, 2000 and so on up to 48,000: at most 25
  // requests.
  for (let off = 0; off < MOST_READ; off += pageSize) {
    // An abort rejects before the next page is asked for, and the rows gathered so far are
    // dropped.
    signal?.throwIfAborted()
    const page = await askPage(off)
    credentials.push(...page)
    // A page that isn't full is the last. A list of exactly 4,000 logins takes a third request,
    // which comes back empty.
    if (page.length < pageSize) break
  }
  return credentials
}

/** Null where the server has no such login. */
export function updateCustomerLoginClave(loginId: number, clave: string) {
  const types = {id: 'Int!', clave: 'String!'}
  const document = writeDocument('mutation', 'actualizarLoginClienteEmpresa', types, 'id usuarioCi')
  return requestPanelField<{id: number; usuarioCi: string}>('actualizarLoginClienteEmpresa', document, {
    variables: {id: Number(loginId), clave},
  })
}

type Modules = {tvDigitalActivo: boolean; seriesActivo: boolean; peliculasActivo: boolean; estado: string}

export type NewTvLogin = Modules & {
  companyKey: string
  customerKey: string | null
  usuarioCi: string
  clave: string
  nombreClienteUsuario: string
  allowedScreens: number
}

/**
 * Both add mutations spread this, so its keys must stay those of Modules.
 */
const moduleTypes = {
  tvDigitalActivo: 'Boolean',
  seriesActivo: 'Boolean',
  peliculasActivo: 'Boolean',
  estado: 'String',
}

/** Null where the server made none. */
export function addLoginClienteEmpresa(input: NewTvLogin) {
  // The input is sent whole as the variables, so a field added to NewTvLogin needs its type here
  // too.
  const types = {
    companyKey: 'String!',
    customerKey: 'String',
    usuarioCi: 'String!',
    clave: 'String!',
    nombreClienteUsuario: 'String!',
    ...moduleTypes,
    allowedScreens: 'Int',
  }
  const document = writeDocument('mutation', 'agregarLoginClienteEmpresa', types, 'id')
  return requestPanelField<{id: number}>('agregarLoginClienteEmpresa', document, {variables: input})
}

export type NewAllowedAddress = Modules & {
  companyKey: string
  customerKey: string | null
  entryValue: string
  entryType: string
  nombreCliente: string
  descripcion: string | null
}

/** Null where the server made none. */
export function addWhitelistEmpresa(input: NewAllowedAddress) {
  const types = {
    companyKey: 'String!',
    customerKey: 'String',
    entryValue: 'String!',
    entryType: 'String',
    nombreCliente: 'String',
    descripcion: 'String',
    ...moduleTypes,
  }
  const document = writeDocument('mutation', 'agregarWhitelistEmpresa', types, 'id')
  return requestPanelField<{id: number}>('agregarWhitelistEmpresa', document, {variables: input})
}
