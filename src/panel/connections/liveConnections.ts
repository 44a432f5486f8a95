/*
 * Fetches one report of a company's open connections and prepares it for display. The report holds
 * two separate lists, user summaries and connection rows, which listLiveUsers joins by the user's
 * folded name. The two formatters turn nullable values into text, with a dash for what is unknown.
 * Folding is shared by the join and the source labels, so a change to it affects both.
 */
import {requestPanelField} from '../../config/requestField'

/** One connection of a TV user. */
export type PanelLiveConnectionRow = {
  /** "tovix" is the company's app, "iptv" its provider. */
  source: string | null
  /**
   * The only link between a row and its user's summary.
   */
  usuarioCi: string | null
  nombreClienteUsuario?: string | null
  channelName?: string | null
  connectionId?: string | null
  format?: string | null
  userAgent?: string | null
  ip?: string | null
  durationSec?: number | null
  startedAt?: string | null
  deviceId?: string | null
  deviceLabel?: string | null
  deviceType?: string | null
  active?: boolean | null
  /**
   * With `summaryOnly`, the number of connections that this one row stands for.
   */
  iptvActiveCons?: number | null
  iptvMaxConnections?: number | null
  /** The provider gave a count without channels. */
  summaryOnly?: boolean | null
}

/** A TV user who watches now. */
export type PanelLiveUserSummary = {
  usuarioCi: string | null
  nombreClienteUsuario?: string | null
  /**
   * The server's own count; it may exceed the number of rows joined to the user.
   */
  openConnectionsCount?: number | null
  maxConnections?: number | null
  channelNames?: readonly string[] | null
  channelsLabel?: string | null
  iptvConnections?: number | null
  tovixConnections?: number | null
}

export type PanelLiveConnections = {
  companyKey?: string | null
  generatedAt?: string | number | null
  tovixActiveCount?: number | null
  /** Null where the provider wasn't asked or didn't answer. */
  iptvActiveCount?: number | null
  totalRows?: number | null
  /**
   * Messages that come along with a report, not in place of one.
   */
  errors?: readonly string[] | null
  userSummaries?: readonly PanelLiveUserSummary[] | null
  rows?: readonly PanelLiveConnectionRow[] | null
}

/**
 * Must be kept in step with the types above by hand: a field missing here is undefined at run
 * time, and the compiler can't notice.
 */
const REPORT = `query PanelLiveConnections($k: String!, $iptv: Boolean) {
  panelLiveConnections(companyKey: $k, includeIptv: $iptv) {
    companyKey generatedAt tovixActiveCount iptvActiveCount totalRows errors
    userSummaries {
      usuarioCi nombreClienteUsuario openConnectionsCount maxConnections
      channelNames channelsLabel iptvConnections tovixConnections
    }
    rows {
      source usuarioCi nombreClienteUsuario channelName connectionId format userAgent ip durationSec startedAt
      deviceId deviceLabel deviceType active iptvActiveCons iptvMaxConnections summaryOnly
    }
  }
}`

export async function fetchPanelLiveConnections(
  companyKey: string,
  {includeIptv = true}: {includeIptv?: boolean} = {},
): Promise<PanelLiveConnections | null> {
  const k = companyKey.trim()
  // As the function is async, a blank key rejects the promise, before anything is sent.
  if (!k) throw new Error('Empresa no identificada.')
  return requestPanelField('panelLiveConnections', REPORT, {variables: {k, iptv: includeIptv}})
}

/** A user with the connections that belong to them. */
export type LiveUser = PanelLiveUserSummary & {connections: readonly PanelLiveConnectionRow[]}

/**
 * ' Ana ' and 'ANA' both become 'ana'; null and undefined become ''.
 */
const foldName = (name: string | null | undefined) => (name ?? '').trim().toLowerCase()

/** The app and the provider may write the same user's name in other letters. */
export function listLiveUsers({userSummaries, rows}: PanelLiveConnections): LiveUser[] {
  const byName = new Map<string, PanelLiveConnectionRow[]>()
  for (const row of rows ?? []) {
    const name = foldName(row.usuarioCi)
    // Appends to the rows already found under this name, so they keep the report's order.
    byName.set(name, [...(byName.get(name) ?? []), row])
  }
  // The summaries decide who is listed and in what order. One without rows gets an empty array, so
  // the card needs no check, and rows that match no summary are left out.
  return (userSummaries ?? []).map(summary => ({
    ...summary,
    connections: byName.get(foldName(summary.usuarioCi)) ?? [],
  }))
}

export function formatConnectionDuration(durationSec: number | null | undefined): string {
  // NaN stands in for a missing value because Math.floor(null) would be 0 and show as '00:00:00'.
  const seconds = Math.floor(durationSec ?? Number.NaN)
  // Written as a negation to catch NaN too, which `seconds < 0` would let through.
  if (!(seconds >= 0)) return '—'
  // 3725 seconds give 1.03, 2.08 and 5, cut and padded below to '01:02:05'. Hours have no
  // remainder taken, so 360 000 seconds read '100:00:00'.
  const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60]
  return parts.map(part => String(Math.floor(part)).padStart(2, '0')).join(':')
}

export function connectionSourceLabel(source: string | null | undefined): string {
  const name = foldName(source)
  // An unknown source shows its folded name, so 'Web' reads 'web'.
  return {iptv: 'Proveedor IPTV', tovix: 'Tovix'}[name] ?? (name || '—')
}
