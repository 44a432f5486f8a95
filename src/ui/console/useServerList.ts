import {QueryObserver, useQuery, useQueryClient} from '@tanstack/react-query'
import {OLD_MS, useServerKey} from './serverData'

/** Hands over one part of the list after another. */
export type ReadList<Item> = (
  onPart: (items: readonly Item[]) => void,
  signal: AbortSignal,
) => Promise<unknown>

type ServerList<Item> = {
  items: readonly Item[]
  isWhole: boolean
  /** How far the reading under way is. */
  readCount: number
}

const nothing: ServerList<never> = {items: [], isWhole: false, readCount: 0}

/**
 * A long list of a company. The first time it shows as far as it was read; later a new reading takes the place of the
 * old one when it is whole. There is one reading at a time: a newer one ends the older.
 */
export function useServerList<Item>(companyKey: string, parts: readonly unknown[], read: ReadList<Item>) {
  const queryKey = useServerKey(companyKey, parts)
  const client = useQueryClient()
  const options = {
    queryKey,
    queryFn: async ({signal}: {signal: AbortSignal}): Promise<ServerList<Item>> => {
      const items: Item[] = []
      await read(part => {
        signal.throwIfAborted()
        for (const item of part) items.push(item)
        client.setQueryData<ServerList<Item>>(queryKey, (now = nothing) => {
          const isBehind = now.isWhole || now.items.length > items.length
          return {...now, items: isBehind ? now.items : [...items], readCount: items.length}
        })
      }, signal)
      return {items, isWhole: true, readCount: items.length}
    },
    // Comparing tens of thousands of items with the former ones takes longer than to draw them.
    structuralSharing: false,
  }
  const list = useQuery(options)
  const {items, isWhole, readCount} = list.data ?? nothing

  /** Reads the list anew. What changed in between may be missing in a reading that is already under way. */
  const reload = async () => {
    if (!list.data) await client.cancelQueries({queryKey, exact: true})
    return list.refetch()
  }
  return {
    items,
    isWhole,
    readCount,
    isReading: list.isFetching,
    error: list.isFetching ? null : list.error,
    reload,
    /** The whole list, read no longer ago than that, once the reading under way has ended. Throws when it can't be had. */
    waitForAll: async (maxAgeMs = OLD_MS): Promise<readonly Item[]> => {
      const known = client.getQueryData<ServerList<Item>>(queryKey)
      const age = Date.now() - (client.getQueryState(queryKey)?.dataUpdatedAt ?? 0)
      if (known?.isWhole && age < maxAgeMs && client.isFetching({queryKey, exact: true}) === 0)
        return known.items
      // The reading would end with its page otherwise.
      const observer = new QueryObserver(client, options)
      const leave = observer.subscribe(() => {})
      const {data, error} = await observer.refetch({cancelRefetch: false})
      leave()
      if (!data?.isWhole || error) throw error ?? new Error('The reading was given up.')
      return data.items
    },
    /** Lays a change that the server has confirmed over the list. */
    correct: (change: (items: readonly Item[]) => readonly Item[]) => {
      // With the change, what was read in part or long ago would pass for the newest.
      const {status, dataUpdatedAt: updatedAt} = client.getQueryState(queryKey) ?? {}
      const hasFailed = status === 'error'
      client.setQueryData<ServerList<Item>>(queryKey, now => now && {...now, items: change(now.items)}, {
        updatedAt,
      })
      if (hasFailed || client.isFetching({queryKey, exact: true}) > 0) void reload()
    },
  }
}
