import {type Query, QueryCache, QueryClient} from '@tanstack/react-query'

/** Marks a reading that nobody asked for. */
const byItself = {}

/** By default nothing would be asked, nor fail, while the browser takes itself for offline. */
export function createServerClient() {
  return new QueryClient({
    queryCache: new QueryCache({
      onError: (_, query) => {
        // Whoever is back before the network is keeps what the page shows.
        if (isReadByItself(query)) query.setState({status: 'success', error: null})
      },
    }),
    defaultOptions: {
      queries: {networkMode: 'always', retry: false, refetchOnWindowFocus: false, refetchOnReconnect: false},
    },
  })
}

/** Nobody is told when such a reading fails. */
export const isReadByItself = ({state}: {state: {fetchMeta: unknown}}) => state.fetchMeta === byItself

/** Reads again what is on screen and due. An answer that is already on its way may be too old. */
export function readAnew(client: QueryClient, isDue: (query: Query) => boolean): void {
  for (const query of client.getQueryCache().findAll({type: 'active', predicate: isDue})) {
    const {status, fetchStatus} = query.state
    const isShown = status === 'success' && (fetchStatus === 'idle' || isReadByItself(query))
    void query.cancel({silent: true})
    query.fetch(undefined, {meta: isShown ? byItself : undefined}).catch(() => {})
  }
}
