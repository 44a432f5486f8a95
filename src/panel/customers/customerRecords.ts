/*
 * Reads, writes and removes the customer records of a company through GraphQL requests. Lists are
 * gathered page by page: fetchCustomerRecords collects what readCustomerPages hands over, and that
 * gets each page from fetchPage. Reads, additions and changes go through askEitherSchema, which
 * tries the current schema and falls back to the older one; removals have a single form. The field
 * selections and the choice of schema are fixed when the module loads, so a setting changed later
 * has no effect.
 */
import {readBooleanWord} from '../../config/buildSettings'
import {envFirst} from '../../config/envFirst'
import {readErrorMessage} from '../../config/readErrorMessage'
import {requestPanelField} from '../../config/requestField'
import {type ArgumentTypes, writeDocument} from '../../config/writeDocument'
import {DEFAULT_ALLOWED_SCREENS} from './screenLimits'

/** One subscriber of a company. */
export type CustomerRecord = {
  id: number
  /** Links the record to its TV login, its address and its services. */
  customerKey: string | null
  fullName: string
  email: string | null
  phone: string | null
  documentNumber: string | null
  username: string | null
  /** "login" or "whitelist": how this customer gets in. */
  authPreference: string
  allowedScreens: number
  status: string
  plan?: string | null
  serviceTier?: string | null
  externalCrmId?: string | null
  servicesSummary?: string | null
  note: string | null
}

/** By this a list knows a customer again. */
export const identifyCustomer = ({customerKey, id}: CustomerRecord) => `${customerKey ?? ''}|${id}`

/** Who has no name is known by something else. */
export const nameCustomer = ({id, fullName, ...others}: CustomerRecord) => {
  // The order is the order of preference, and blanks count as missing: a name of spaces, no
  // document and the username "ana" give "ana". With nothing at all, id 7 becomes "Cliente n.º 7".
  const {documentNumber, username, phone, email} = others
  const names = [fullName, documentNumber, username, phone, email].map(name => name?.trim())
  return names.find(Boolean) ?? `Cliente n.º ${id}`
}

/**
 * The default ceiling of one reading, which is 40 full pages.
 */
export const MAX_CUSTOMER_RECORDS = 20_000
const PAGE_SIZE = 500

/** Whether an older server tells a field too. */
const recordFields: Record<keyof CustomerRecord, boolean> = {
  id: true,
  customerKey: true,
  fullName: true,
  email: true,
  phone: true,
  documentNumber: true,
  username: true,
  authPreference: true,
  status: true,
  note: true,
  allowedScreens: false,
  plan: false,
  serviceTier: false,
  externalCrmId: false,
  servicesSummary: false,
}
/**
 * Both selections come from the one table, whose type demands an entry for each key of
 * CustomerRecord, so a new field can't be left out of the query by oversight.
 */
const fieldNames = Object.keys(recordFields) as (keyof CustomerRecord)[]
const FIELDS = fieldNames.join(' ')
const OLD_FIELDS = fieldNames.filter(name => recordFields[name]).join(' ')

/**
 * An unset word isn't true, so by default the current schema is tried first.
 */
const hasOldSchema = readBooleanWord(envFirst(['LEGACY_CUSTOMER_SCHEMA'])) === true

type PageOptions = {
  startOffset?: number
  /** Ends the reading between two pages. */
  signal?: AbortSignal
}

type FetchOptions = PageOptions & {search?: string; maxRecords?: number}

/** All of a company's customers, page by page, or the first page of a search. */
export async function fetchCustomerRecords(
  companyKey: string,
  {search, maxRecords = MAX_CUSTOMER_RECORDS, ...options}: FetchOptions = {},
): Promise<CustomerRecord[]> {
  // A search is a single request from offset 0 and never goes on to a second page: a maximum of
  // 700 still asks for 500.
  if (search) return (await fetchPage(companyKey, Math.min(PAGE_SIZE, maxRecords), 0, search)).rows
  const records: CustomerRecord[] = []
  // Without this a maximum of 0 would cost a request, and a negative one would make the slice
  // below cut from the end.
  if (maxRecords <= 0) return records
  await readCustomerPages(
    companyKey,
    page => {
      records.push(...page)
      // With a maximum of 700 the second page brings the count to 1000 and stops the reading; the
      // slice then drops the last 300.
      return records.length < maxRecords
    },
    options,
  )
  return records.slice(0, maxRecords)
}

/** Hands over one page after another, until there are no more or the reader wants no more. */
export async function readCustomerPages(
  companyKey: string,
  onPage: (page: CustomerRecord[]) => boolean,
  {startOffset = 0, signal}: PageOptions = {},
): Promise<void> {
  // A start that is negative or not a number becomes 0, and 12.9 becomes 12. The loop has no
  // condition of its own: it ends by the return below or by an error.
  for (let offset = Math.max(0, Math.trunc(startOffset) || 0); ; offset += PAGE_SIZE) {
    signal?.throwIfAborted()
    const {rows, isWhole} = await fetchPage(companyKey, PAGE_SIZE, offset)
    // The signal isn't passed to the request, so an abort during it is noticed here, before the
    // reader gets a page that nobody wants any more.
    signal?.throwIfAborted()
    // The reader gets the page before the end is tested, so the last, short page isn't lost. A
    // total that is an exact multiple of 500 costs one more request, and the reader then gets an
    // empty page. isWhole must stop the loop too, since a whole list can be longer than a page.
    if (!onPage(rows) || isWhole || rows.length < PAGE_SIZE) return
  }
}

/** An older server knows no pages: it answers with the whole list. */
async function fetchPage(companyKey: string, limit: number, offset: number, search: string | null = null) {
  return askEitherSchema(
    async () => {
      const types = {companyKey: 'String!', search: 'String', limit: 'Int', offset: 'Int'}
      const rows = await requestRecords(types, FIELDS, {companyKey, search, limit, offset})
      return {rows: rows.map(readScreens), isWhole: false}
    },
    async () => {
      const rows = await requestRecords({companyKey: 'String!'}, OLD_FIELDS, {companyKey})
      // The offset is applied here because the query can't carry it; one past the end gives an
      // empty list. The limit isn't applied, which is why isWhole tells the caller not to go on.
      return {
        rows: rows.slice(offset).map(row => ({...row, allowedScreens: DEFAULT_ALLOWED_SCREENS})),
        isWhole: true,
      }
    },
  )
}

async function requestRecords(types: ArgumentTypes, selection: string, variables: object) {
  const document = writeDocument('query', 'customerRecords', types, selection)
  const rows = await requestPanelField<CustomerRecord[]>('customerRecords', document, {
    variables: {...variables},
  })
  // Null counts as an empty page, which ends the reading.
  return rows ?? []
}

function readScreens(record: CustomerRecord): CustomerRecord {
  // The text "5" becomes 5, while null, 0 and what isn't a number give the default.
  return {...record, allowedScreens: Number(record.allowedScreens) || DEFAULT_ALLOWED_SCREENS}
}

/**
 * Only an error that names the limit of screens leads to the older request. Other errors are
 * thrown on, so a write that failed for another reason isn't sent again. The outcome isn't
 * remembered: the next call tries the current schema anew.
 */
async function askEitherSchema<Answer>(askNew: () => Promise<Answer>, askOld: () => Promise<Answer>) {
  if (!hasOldSchema) {
    try {
      return await askNew()
    } catch (error) {
      if (!isAllowedScreensCompatError(error)) throw error
    }
  }
  return askOld()
}

/** The server is older than the customers' limit of screens. */
export function isAllowedScreensCompatError(error: unknown): boolean {
  // The match ignores case and looks at the message alone, so other errors that mention the field
  // count as well.
  return /allowedscreens/i.test(readErrorMessage(error, String(error)))
}

type CustomerInput = {
  fullName: string
  email: string | null
  phone: string | null
  documentNumber: string | null
  username: string | null
  authPreference: string
  status?: string
  plan?: string | null
  note: string | null
  allowedScreens?: number
}
export type NewCustomer = CustomerInput & {companyKey: string}
/** What is left out stays as it is. */
export type CustomerChange = Partial<CustomerInput> & {id: number}

const contact = {email: 'String', phone: 'String'}
const access = {documentNumber: 'String', username: 'String', authPreference: 'String'}

/** Null where the server made none. */
export function addCustomerRecord(input: NewCustomer) {
  // The older types serve twice in writeRecord: they declare the arguments of the older mutation
  // and decide which parts of the input are sent with it.
  const oldTypes = {companyKey: 'String!', fullName: 'String!', ...contact, ...access, note: 'String'}
  const types = {...oldTypes, allowedScreens: 'Int', status: 'String', plan: 'String'}
  return writeRecord('addCustomerRecord', types, oldTypes, input)
}

/** Null where the server has no such customer. */
export function updateCustomerRecord(input: CustomerChange) {
  // Here the status belongs to the older arguments, unlike in an addition, so a change of status
  // alone can reach an older server.
  const oldTypes = {
    ...{id: 'Int!', fullName: 'String', ...contact, documentType: 'String', ...access},
    ...{status: 'String', note: 'String'},
  }
  const types = {...oldTypes, allowedScreens: 'Int', plan: 'String'}
  const change: CustomerChange = {...input, id: Number(input.id)}
  return writeRecord('updateCustomerRecord', types, oldTypes, change)
}

async function writeRecord(
  field: string,
  types: ArgumentTypes,
  oldTypes: ArgumentTypes,
  input: Partial<CustomerInput>,
): Promise<CustomerRecord | null> {
  const ask = (known: ArgumentTypes, selection: string, variables: object) =>
    requestPanelField<CustomerRecord>(field, writeDocument('mutation', field, known, selection), {
      variables: {...variables},
    })
  return askEitherSchema(
    () => ask(types, FIELDS, input),
    async () => {
      // An input of id and plan keeps 1 of 2 entries and is refused below; id, note and plan keep
      // 2 of 3, and the note is sent without the plan.
      const known = Object.entries(input).filter(([name]) => name in oldTypes)
      // Only the id is left of a change of the plan: it would be told as saved.
      if (known.length === 1 && Object.keys(input).length > 1)
        throw new Error('An older server keeps none of it.')
      const record = await ask(oldTypes, OLD_FIELDS, Object.fromEntries(known))
      // The older selection has no limit of screens, so the record repeats the one from the input,
      // or the default where the input has none. Null passes through untouched.
      return record && {...record, allowedScreens: Number(input.allowedScreens) || DEFAULT_ALLOWED_SCREENS}
    },
  )
}

export async function removeCustomerRecord(id: number): Promise<true> {
  const document = writeDocument('mutation', 'removeCustomerRecord', {id: 'Int!'})
  const isRemoved = await requestPanelField('removeCustomerRecord', document, {variables: {id: Number(id)}})
  // A false or empty answer becomes an error, so a caller that gets past the await knows the
  // record was removed.
  if (!isRemoved) throw new Error('No se pudo eliminar el cliente (registro no encontrado).')
  return true
}

export type BulkRemoveResult = {deleted: number; failed: number; errors: string[]}

export async function bulkRemoveCustomerRecords(
  companyKey: string,
  ids: readonly unknown[],
): Promise<BulkRemoveResult> {
  const known = listRecordIds(ids)
  // No usable id means no request, and a result of zeros.
  if (known.length === 0) return {deleted: 0, failed: 0, errors: []}
  const document = writeDocument(
    'mutation',
    'removeCustomerRecordsBulk',
    {companyKey: 'String!', ids: '[Int!]!'},
    'deleted failed errors',
  )
  const result = await requestPanelField<BulkRemoveResult>('removeCustomerRecordsBulk', document, {
    variables: {companyKey, ids: known},
  })
  const refusal = ['No se pudo completar la eliminación masiva']
  // Without an answer each id that was sent counts as failed. Ids dropped beforehand are in
  // neither sum: of 4, "x", 0 and 9 two are sent and two are counted.
  return result ?? {deleted: 0, failed: known.length, errors: refusal}
}

/**
 * The text "12" becomes 12 and 7.9 becomes 7; null turns into 0 and is dropped, as are negatives
 * and what isn't a number. Duplicates stay.
 */
export const listRecordIds = (ids: readonly unknown[]) =>
  ids.map(id => Math.trunc(Number(id))).filter(id => Number.isFinite(id) && id > 0)
