import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'
import {scheduleTelemetryMutation} from '../config/telemetryQueue'
import type {ContentKind} from '../theme/catalogTypes'

export type WatchProgressReport = {
  companyKey: string
  deviceId: string
  contentKind: ContentKind
  streamKey: string
  title: string
  seasonNum?: number | null
  episodeNum?: number | null
  episodeTitle?: string | null
  positionSec: number
  /** Unknown for a live stream. */
  durationSec?: number | null
  tvJwt?: string | null
}

/** Sent after a quiet time, and then only the latest one. */
export function reportWatchProgress(report: WatchProgressReport): void {
  scheduleTelemetryMutation('watchProgress', () => reportWatchProgressNow(report), 8000)
}

export async function reportWatchProgressNow(
  report: WatchProgressReport,
): Promise<{ok: boolean; message?: string | null}> {
  const {companyKey, tvJwt} = report
  const query = `mutation (
    $k: String!, $d: String!, $ck: String!, $sk: String!, $ti: String!
    $sn: Int, $en: Int, $et: String, $ps: Int!, $du: Int
  ) {
    reportWatchProgress(
      companyKey: $k, deviceId: $d, contentKind: $ck, streamKey: $sk, title: $ti
      seasonNum: $sn, episodeNum: $en, episodeTitle: $et, positionSec: $ps, durationSec: $du
    ) {
      ok message
    }
  }`
  const variables = {
    k: companyKey,
    d: report.deviceId,
    ck: report.contentKind,
    sk: report.streamKey,
    ti: report.title,
    sn: report.seasonNum ?? null,
    en: report.episodeNum ?? null,
    et: report.episodeTitle || null,
    ps: toWholeSeconds(report.positionSec),
    du: report.durationSec == null ? null : toWholeSeconds(report.durationSec),
  }
  const response = await graphqlRequest(query, variables, {companyKey, tvJwt})
  const data = assertGraphql<{reportWatchProgress: {ok: boolean; message?: string | null} | null}>(response)
  return data.reportWatchProgress ?? {ok: false, message: 'Sin respuesta'}
}

function toWholeSeconds(seconds: number) {
  return Math.max(0, Math.floor(Number(seconds) || 0))
}
