import {
  keepPreviousData,
  QueryClient,
  QueryClientProvider,
  useMutation,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query'
import {createContext, type ReactNode, useContext, useEffect, useState} from 'react'

type ServerDataProviderProps = {
  /** Who is signed in; with another one nothing of the former stays. */
  user: string
  children: ReactNode
}

const UserContext = createContext('')

/** The back offices' data from the server. Answers of a user who left reach nobody. */
export function ServerDataProvider({user, children}: ServerDataProviderProps) {
  return (
    <UserContext value={user}>
      <UserData key={user}>{children}</UserData>
    </UserContext>
  )
}

function UserData({children}: {children: ReactNode}) {
  const [client] = useState(createQueryClient)
  useEffect(() => () => client.clear(), [client])
  return <QueryClientProvider client={client}>{children}</QueryClientProvider>
}

/** By default a change made offline would wait without a word and go out later. */
function createQueryClient() {
  const always = {networkMode: 'always', retry: false} as const
  return new QueryClient({
    defaultOptions: {
      queries: {...always, refetchOnWindowFocus: false, refetchOnReconnect: false},
      mutations: always,
    },
  })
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
}

/** What the server says of a company. `parts` begins with the kind of data, such as `['customers', page]`. */
export function useServerData<Data>(
  companyKey: string,
  parts: readonly unknown[],
  read: (signal: AbortSignal) => Promise<Data>,
  {isEnabled = true, everyMs, keepsFormer, isLong, isKept}: ServerDataOptions = {},
) {
  return useQuery({
    queryKey: useServerKey(companyKey, parts),
    queryFn: ({signal}) => read(signal),
    enabled: isEnabled,
    refetchInterval: everyMs ?? false,
    placeholderData: keepsFormer ? keepPreviousData : undefined,
    structuralSharing: !isLong,
    gcTime: isKept ? Infinity : undefined,
    refetchOnMount: isKept ? query => query.state.isInvalidated : true,
  })
}

/** A change, sent once. When it is done the named kinds of data are read again. */
export function useServerChange<Input, Answer>(
  companyKey: string,
  send: (input: Input) => Promise<Answer>,
  changedKinds: readonly string[] = [],
) {
  const reload = useServerReload(companyKey)
  return useMutation({
    mutationFn: send,
    onSettled: () => Promise.all(changedKinds.map(reload)),
  })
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
