import {decodeOrKeep} from '../config/decodeOrKeep'
import type {CatalogChannel} from '../theme/catalogTypes'
import {isSameStream} from './channelStreamKey'
import {parseHttpUrl} from './plainUrl'
import {sanitizePlaylistInputUrl} from './streamUrls'

type PlaylistAccount = {
  /** Server and user. Where a server has lists that aren't of one account, also which of them. */
  name: string
  /** The whole address but for the password. */
  list: string
  password: string
}

/** Whose list an address leads to; null where it doesn't tell, or has no password. */
export function readPlaylistAccount(url: string, entries: CatalogChannel[]): PlaylistAccount | null {
  const address = parseHttpUrl(sanitizePlaylistInputUrl(url))
  if (!address) return null
  const taken = takeFromQuery(address) ?? takeUserInfo(address) ?? takeFromPath(address, entries)
  if (!taken?.user || !taken.password) return null
  address.searchParams.sort()
  const list = `${address.host}${address.pathname}${address.search} ${taken.user}`
  // An account has one list there, in several forms.
  const name = taken.isWholeAccount ? `${address.host} ${decodeOrKeep(taken.user)}` : list
  return {name, list, password: decodeOrKeep(taken.password)}
}

type Taken = {user: string; password: string; isWholeAccount?: boolean}

function takeFromQuery({searchParams, pathname}: URL): Taken | undefined {
  const findKey = (names: RegExp) => [...searchParams.keys()].find(key => names.test(key)) ?? ''
  const passwordKey = findKey(/^(?:password|pass|pwd)$/i)
  const user = searchParams.get(findKey(/^user(?:name)?$/i))
  const password = searchParams.get(passwordKey)
  if (!user || !password) return undefined
  searchParams.delete(passwordKey)
  return {user, password, isWholeAccount: pathname.toLowerCase().endsWith('/get.php')}
}

function takeUserInfo(address: URL): Taken | undefined {
  const {username: user, password} = address
  return password ? {user, password} : undefined
}

const ACCOUNT_PATH = /^\/playlist\/([^/]+)\/([^/]+)\/(?:m3u|m3u_plus|simple)\b/i
const ACCOUNT_STREAM =
  /\/(?:live|movie|series)\/([^/]+)\/([^/]+)\/\d+(?:\.\w+)?(?:\?|$)|^https?:\/\/[^/]+\/([^/]+)\/([^/]+)\/\d+$/i

const IN_FOLDERS = /\/(?:live|movie|series)\//i
const readFolder = (address: string) => address.slice(0, address.lastIndexOf('/')).toLowerCase()

/** Elsewhere folders look the same as user and password: the list's own streams tell them apart, but not its neighbours. */
function takeFromPath(address: URL, entries: CatalogChannel[]): Taken | undefined {
  const path = `${address.pathname}/`
  const isWholeAccount = ACCOUNT_PATH.test(path)
  const source = isWholeAccount
    ? path
    : (entries.find(entry => ACCOUNT_STREAM.test(entry.streamUrl))?.streamUrl ?? '')
  const isNeighbour = IN_FOLDERS.test(source) && readFolder(source) === readFolder(address.href)
  if (isNeighbour || isSameStream(source, address.href)) return undefined
  const found = (isWholeAccount ? ACCOUNT_PATH : ACCOUNT_STREAM).exec(source)
  const [user, password] = found?.slice(1).filter(Boolean) ?? []
  if (!password || !path.includes(`/${user}/${password}/`)) return undefined
  address.pathname = path.replace(`/${user}/${password}/`, `/${user}/`)
  return {user, password, isWholeAccount}
}
