import {ensureLiveStreamManifestUrl} from './streamUrls'

/** Entries of older catalogs and snapshots carry `url` in place of `streamUrl`. */
export type StreamEntry = {streamUrl?: string | null; url?: string | null}

export function readStreamUrl(entry: StreamEntry | null | undefined): string {
  return entry?.streamUrl || entry?.url || ''
}

/** An entry's identity in lists, favourites, live categories and logo overrides. */
export function channelStreamKey(entry: StreamEntry | null | undefined): string {
  return readStreamUrl(entry).trim().toLowerCase()
}

/**
 * For comparing keys that were written from different forms of one URL: the company panel stores a stream as the
 * playlist gives it, the TV client shortens it and drops its session token.
 */
export function canonicalStreamKey(key: string): string {
  return ensureLiveStreamManifestUrl(key).toLowerCase()
}

/** Whether two URLs, in whatever form, name one stream. */
export const isSameStream = (one: string, other: string) =>
  one === other || canonicalStreamKey(one) === canonicalStreamKey(other)
