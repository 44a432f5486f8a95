import {QueryObserver, useQuery, useQueryClient} from '@tanstack/react-query'
import {readAge} from '../../platform/readAge'
import {isReadByItself} from './serverClient'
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
  /** What was read in part or long ago doesn't pass for the newest by it. */
  const show = (change: (now?: ServerList<Item>) => ServerList<Item> | undefined) => {
    const updatedAt = client.getQueryState(queryKey)?.dataUpdatedAt || undefined
    client.setQueryData<ServerList<Item>>(queryKey, change, {updatedAt})
  }
  const options = {
    queryKey,
    queryFn: async ({signal}: {signal: AbortSignal}): Promise<ServerList<Item>> => {
      const items: Item[] = []
      await read(part => {
        signal.throwIfAborted()
        for (const item of part) items.push(item)
        show((now = nothing) => {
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

  const isOlder = (ageMs: number) => {
    const {dataUpdatedAt = 0, isInvalidated} = client.getQueryState(queryKey) ?? {}
    return isInvalidated || readAge(dataUpdatedAt) >= ageMs
  }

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
    /** Others may have changed what is shown. */
    isOld: () => isOlder(OLD_MS),
    /** The whole list, read no longer ago than that, once the reading under way has ended. Throws when it can't be had. */
    waitForAll: async (maxAgeMs = OLD_MS): Promise<readonly Item[]> => {
      const known = client.getQueryData<ServerList<Item>>(queryKey)
      if (known?.isWhole && !isOlder(maxAgeMs) && client.isFetching({queryKey, exact: true}) === 0)
        return known.items
      // The reading would end with its page otherwise.
      const observer = new QueryObserver(client, options)
      const leave = observer.subscribe(() => {})
      const cancelRefetch = isReadByItself(observer.getCurrentQuery())
      const {data} = await observer.refetch({cancelRefetch, throwOnError: true}).finally(leave)
      if (!data?.isWhole) throw new Error('The reading was given up.')
      return data.items
    },
    /** Lays a change that the server has confirmed over the list. */
    correct: (change: (items: readonly Item[]) => readonly Item[]) => {
      const isInvalidated = client.getQueryState(queryKey)?.isInvalidated
      show(now => now && {...now, items: change(now.items)})
      if (isInvalidated || client.isFetching({queryKey, exact: true}) > 0) void reload()
    },
  }
}
