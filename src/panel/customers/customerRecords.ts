import {readBooleanWord, readEnvironment} from '../../config/buildSettings'
import {readErrorMessage} from '../../config/readErrorMessage'
import {requestPanelField} from '../../config/requestField'
import {writeDocument} from '../../config/writeDocument'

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

export const MAX_CUSTOMER_RECORDS = 20_000
const PAGE_SIZE = 500
const DEFAULT_ALLOWED_SCREENS = 3

const OLD_FIELDS = 'id customerKey fullName email phone documentNumber username authPreference status note'
const FIELDS = `${OLD_FIELDS} allowedScreens plan serviceTier externalCrmId servicesSummary`

const hasOldSchema = readBooleanWord(readEnvironment('LEGACY_CUSTOMER_SCHEMA')) === true

type FetchOptions = {
  search?: string
  maxRecords?: number
  startOffset?: number
  /** Ends the reading between two pages. */
  signal?: AbortSignal
}

/** All of a company's customers, page by page, or the first page of a search. */
export async function fetchCustomerRecords(
  companyKey: string,
  {search, maxRecords = MAX_CUSTOMER_RECORDS, startOffset = 0, signal}: FetchOptions = {},
): Promise<CustomerRecord[]> {
  if (search) return (await fetchPage(companyKey, Math.min(PAGE_SIZE, maxRecords), 0, search)).rows
  const records: CustomerRecord[] = []
  for (
    let offset = Math.max(0, Math.trunc(startOffset) || 0);
    records.length < maxRecords;
    offset += PAGE_SIZE
  ) {
    signal?.throwIfAborted()
    const {rows, isWhole} = await fetchPage(companyKey, PAGE_SIZE, offset)
    records.push(...rows)
    if (isWhole || rows.length < PAGE_SIZE) break
  }
  return records.slice(0, maxRecords)
}

/** An older server knows no pages: it answers with the whole list. */
async function fetchPage(companyKey: string, limit: number, offset: number, search: string | null = null) {
  if (!hasOldSchema) {
    try {
      const types = {companyKey: 'String!', search: 'String', limit: 'Int', offset: 'Int'}
      const rows = await requestRecords(types, FIELDS, {companyKey, search, limit, offset})
      return {rows: rows.map(readScreens), isWhole: false}
    } catch (error) {
      if (!isAllowedScreensCompatError(error)) throw error
    }
  }
  const rows = await requestRecords({companyKey: 'String!'}, OLD_FIELDS, {companyKey})
  return {
    rows: rows.slice(offset).map(row => ({...row, allowedScreens: DEFAULT_ALLOWED_SCREENS})),
    isWhole: true,
  }
}

async function requestRecords(types: Record<string, string>, selection: string, variables: object) {
  const document = writeDocument('query', 'customerRecords', types, selection)
  const rows = await requestPanelField<CustomerRecord[]>('customerRecords', document, {
    variables: {...variables},
  })
  return rows ?? []
}

function readScreens(record: CustomerRecord): CustomerRecord {
  return {...record, allowedScreens: Number(record.allowedScreens) || DEFAULT_ALLOWED_SCREENS}
}

/** The server is older than the customers' limit of screens. */
export function isAllowedScreensCompatError(error: unknown): boolean {
  return /allowedscreens/i.test(readErrorMessage(error, String(error)))
}
