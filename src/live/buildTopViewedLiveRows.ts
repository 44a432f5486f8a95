/*
 * Joins play statistics to the catalog by folded channel name. The catalog is indexed once, then
 * the statistics are walked in their given order, without sorting by plays, until the limit is
 * reached. Statistics without a live channel are passed over and take no rank.
 */
import {pickCatalogEntryPosterUrl, proxyCatalogImageUrl} from '../catalog/catalogImageUrls'
import {pickFirstHttpUrl} from '../catalog/entryPictures'
import type {CatalogChannel} from '../theme/catalogTypes'
import {isLiveCatalogEntry} from './isLiveCatalogEntry'

/** How often a channel was played; of movies and series other members are read. */
export type PlayStatRow = {nombreCanal?: string | null; totalReproducciones?: number | null}

export type TopViewedLiveRow = {
  title: string
  logo: string
  channel: CatalogChannel
  /** Its position in the given catalog. */
  index: number
  /** From 1. */
  rank: number
  plays: number
}

type TopViewedInput = {
  stats?: PlayStatRow[] | null
  catalog?: CatalogChannel[] | null
  apiBase?: string
  limit?: number
}

const logoFields = ['tvgLogo', 'logoUrl', 'logo', 'icon', 'image', 'imageUrl', 'coverUrl']

/** The statistics' channels in the statistics' order. */
export function buildTopViewedLiveRows({
  stats,
  catalog,
  apiBase,
  limit,
}: TopViewedInput = {}): TopViewedLiveRow[] {
  if (!stats?.length || !catalog?.length) return []
  // A missing, zero or unreadable limit becomes 14; 30 is cut to 24, -3 raised to 1.
  const most = Math.min(24, Math.max(1, Math.trunc(Number(limit) || 14)))
  const positions = new Map<string, number>()
  catalog.forEach((entry, position) => {
    const name = foldName(entry?.name)
    // The first live entry keeps a name. A station called the same is not entered, so it can't
    // hide a later channel.
    if (name && !positions.has(name) && isLiveCatalogEntry(entry)) positions.set(name, position)
  })

  const rows: TopViewedLiveRow[] = []
  for (const {nombreCanal, totalReproducciones} of stats) {
    const name = foldName(nombreCanal)
    const index = positions.get(name)
    if (index === undefined) continue
    // A second statistic of the same channel now finds nothing and adds no row.
    positions.delete(name)
    const channel = catalog[index]
    rows.push({
      title: channel.name.trim(),
      logo: proxyCatalogImageUrl(
        pickCatalogEntryPosterUrl(channel) || pickFirstHttpUrl(channel, logoFields),
        apiBase,
      ),
      channel,
      index,
      rank: rows.length + 1,
      plays: Math.max(0, Math.trunc(Number(totalReproducciones) || 0)),
    })
    if (rows.length === most) break
  }
  return rows
}

function foldName(name: string | null | undefined) {
  return (name ?? '').trim().toLowerCase().replace(/\s+/g, ' ')
}
