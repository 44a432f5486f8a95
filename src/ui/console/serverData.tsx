import {
  keepPreviousData,
  type Query,
  QueryClientProvider,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query'
import {createContext, type ReactNode, useContext, useEffect, useState} from 'react'
import {isLostChange, onLostChange} from '../../config/lostChanges'
import {readAge} from '../../platform/readAge'
import {listenToReturn} from './listenToReturn'
import {createServerClient, readAnew} from './serverClient'
import {createTellUser, type TellUser} from './tellUser'
import {useIsHere} from './useIsHere'

type ServerDataProviderProps = {
  /** Who is signed in; with another one nothing of the former stays. */
  user: string
  /** Whether they still are after they left the back office for the television. Otherwise leaving is signing out. */
  isSignedIn?: () => boolean
  children: ReactNode
}

const UserContext = createContext('')
const TellUserContext = createContext<TellUser | null>(null)

/** The back offices' data from the server. Answers of a user who signed out reach nobody. */
export function ServerDataProvider({user, ...props}: ServerDataProviderProps) {
  return (
    <UserContext value={user}>
      <UserData key={user} {...props} />
    </UserContext>
  )
}

function UserData({isSignedIn = () => false, children}: Omit<ServerDataProviderProps, 'user'>) {
  const [client] = useState(createServerClient)
  const [visit] = useState(() => startVisit(isSignedIn))
  useEffect(() => {
    const leave = visit.enter()
    return () => {
      leave()
      // Who only went to the television still gets the file that is being prepared.
      if (!visit.tellUser.isSignedIn()) client.clear()
    }
  }, [client, visit])
  useEffect(() => {
    const stopListening = listenToReturn(() => readAnew(client, isOld))
    const forgetLost = onLostChange(() => {
      void client.invalidateQueries({predicate: isRenewable, refetchType: 'none'})
      readAnew(client, isRenewable)
    })
    return () => {
      stopListening()
      forgetLost()
    }
  }, [client])
  return (
    <TellUserContext value={visit.tellUser}>
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    </TellUserContext>
  )
}

function startVisit(isSignedIn: () => boolean) {
  let place: 'here' | 'away' | 'gone' = 'here'
  return {
    tellUser: createTellUser(() => place === 'here' || (place === 'away' && isSignedIn())),
    /** Answers the function that notes how the user left. */
    enter: () => {
      place = 'here'
      return () => {
        // Whoever signs in again, even under the same name, may be somebody else.
        place = isSignedIn() ? 'away' : 'gone'
      }
    },
  }
}

/** The way to tell the signed-in user how a change ended: the page that sent it may be gone when the answer comes. */
export function useTellUser(): TellUser {
  const tellUser = useContext(TellUserContext)
  if (!tellUser) throw new Error('useTellUser needs a ServerDataProvider above it.')
  return tellUser
}

/** The window of one of several companies. News that come after it was closed name the company: another's may be open. */
export function CompanyWindow({name, children}: {name: string; children: ReactNode}) {
  const {isSignedIn} = useTellUser()
  const isHere = useIsHere()
  const tellUser = createTellUser(isSignedIn, () => (isHere() ? '' : name))
  return <TellUserContext value={tellUser}>{children}</TellUserContext>
}

/** After this others may have changed what was read. */
export const OLD_MS = 5 * 60_000

const isRenewable = ({meta}: Query) => !meta?.isForm

function isOld(query: Query) {
  const {status, fetchStatus, isInvalidated, dataUpdatedAt} = query.state
  if (!isRenewable(query) || status !== 'success' || fetchStatus !== 'idle') return false
  return isInvalidated || readAge(dataUpdatedAt) > OLD_MS
}

/** Reads anew what has been on screen for long. */
export function useReadOld() {
  const client = useQueryClient()
  return () => readAnew(client, isOld)
}

/** Under this key stands what was read for the signed-in user. */
export function useServerKey(companyKey: string, parts: readonly unknown[]): readonly unknown[] {
  return [useContext(UserContext), companyKey, ...parts]
}

type ServerDataOptions = {
  isEnabled?: boolean
  /** Asks again while it is shown. */
  everyMs?: number
  /** The former page stays until the next one comes. */
  keepsFormer?: boolean
  /** Tens of thousands of items: comparing them with the former ones takes longer than to draw them. */
  isLong?: boolean
  /** Whoever comes back finds what was read last, however old, until it is asked for again or changed. */
  isKept?: boolean
  /** It is read anew only when the user asks for it: that empties the form, or takes minutes. */
  isForm?: boolean
}

/** What the server says of a company. `parts` begins with the kind of data, such as `['customers', page]`. */
export function useServerData<Data>(
  companyKey: string,
  parts: readonly unknown[],
  read: (signal: AbortSignal) => Promise<Data>,
  {isEnabled = true, everyMs, keepsFormer, isLong, isKept, isForm}: ServerDataOptions = {},
) {
  return useQuery({
    queryKey: useServerKey(companyKey, parts),
    queryFn: ({signal}) => read(signal),
    enabled: isEnabled,
    refetchInterval: everyMs ?? false,
    placeholderData: keepsFormer ? keepPreviousData : undefined,
    structuralSharing: !isLong,
    gcTime: isKept ? Infinity : undefined,
    meta: {isForm},
    refetchOnMount: isKept ? query => query.state.isInvalidated : true,
  })
}

/**
 * A change, sent once; the named kinds of data are read again behind its answer. Each press has an answer of its own, also
 * after the page is left: tell it by `useTellUser`.
 */
export function useServerChange<Input = void, Answer = unknown>(
  companyKey: string,
  request: (input: Input) => Promise<Answer>,
  changedKinds: readonly string[] = [],
) {
  const reload = useServerReload(companyKey)
  const [pendingCount, setPendingCount] = useState(0)
  const [unread, setUnread] = useState<readonly {input: Input}[]>([])
  const send = (input: Input): Promise<Answer> => {
    const press = {input}
    const forget = () => setUnread(now => now.filter(other => other !== press))
    setPendingCount(count => count + 1)
    setUnread(now => [...now, press])
    const answer = request(input).finally(() => setPendingCount(count => count - 1))
    const readAgain = () => Promise.all(changedKinds.map(reload))
    const fail = (error: unknown) => {
      forget()
      // What was refused may have been done in part. After a lost answer all is read anew.
      return isLostChange(error) ? undefined : readAgain()
    }
    void answer.then(readAgain, fail).finally(forget)
    return answer
  }
  return {
    send,
    /** There is no answer yet. */
    isPending: pendingCount > 0,
    /** What it changes may show as it was before: after a success until it was read again. */
    isChanging: (input?: Input) => unread.some(press => input === undefined || press.input === input),
  }
}

/** Reads a kind of data anew, after it was changed. */
export function useServerReload(companyKey: string) {
  const user = useContext(UserContext)
  const client = useQueryClient()
  return async (kind: string) => {
    const queryKey = [user, companyKey, kind]
    // A first reading that is under way would be waited for, although the change may be missing in it.
    await client.cancelQueries({queryKey, predicate: ({state}) => state.data === undefined})
    await client.invalidateQueries({queryKey})
  }
}

/**
 * Shows what was saved in what was read. A reading under way may have been answered before, and one that failed would pass
 * for a success: a newer one takes its place.
 */
export function useShowSaved(companyKey: string) {
  const user = useContext(UserContext)
  const client = useQueryClient()
  const reload = useServerReload(companyKey)
  return <Data,>(parts: readonly [kind: string, ...rest: unknown[]], show: (known: Data) => Data) => {
    const queryKey = [user, companyKey, ...parts]
    const isReading = client.isFetching({queryKey}) > 0
    void client.cancelQueries({queryKey})
    // With the change, what was read long ago would pass for the newest.
    const {isInvalidated, dataUpdatedAt: updatedAt} = client.getQueryState(queryKey) ?? {}
    client.setQueryData<Data>(queryKey, known => (known === undefined ? known : show(known)), {updatedAt})
    if (isReading || isInvalidated || client.getQueryData(queryKey) === undefined) void reload(parts[0])
  }
}
