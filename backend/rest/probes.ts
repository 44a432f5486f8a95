/*
 * Imitates a check of a company's streams that takes a while. Starting one computes all results at
 * once and stores the finished job, but answers with an emptied copy that says "running". Until
 * `probeMs` has passed, reading the job gives that same emptied form, and the summary passes over
 * it; after that both show the stored results.
 */
import {randomUUID} from 'node:crypto'
import type {CatalogEntry} from '../data/company.types'
import {findCompany} from '../data/state'
import {json, type Reply} from '../reply'
import type {RestRequest} from './rest.types'

const probeMs = 1000

type Status = 'ok' | 'fail' | 'degraded'

const verdicts: Record<string, Status> = {
  'Señal caída': 'fail',
  'Faro norte': 'fail',
  'Señal congelada': 'degraded',
}

function probeEntry({name, streamUrl, streamType, groupTitle, logoUrl}: CatalogEntry, index: number) {
  const status = verdicts[name] ?? 'ok'
  // Codecs vary by position so that the results are not all alike: indexes 9, 19 and 29 are HEVC,
  // 14 and 29 have Dolby sound, and 29 has both.
  const isHevc = index % 10 === 9
  const hasDolby = index % 15 === 14
  const media = {
    codec_video: isHevc ? 'hevc' : 'h264',
    codec_audio: hasDolby ? 'eac3' : 'aac',
    resolution: isHevc ? '1920x1080' : '320x180',
    fps: isHevc ? '25/1' : '12/1',
    bitrate: isHevc ? '4200 kb/s' : '90 kb/s',
    kind: /\.m3u8/.test(streamUrl) ? 'hls' : (/\.(\w+)$/.exec(streamUrl)?.[1] ?? 'ts'),
    perfil: isHevc ? 'Main@L4.0' : 'Baseline@L1.2',
    pix_fmt: 'yuv420p',
  }
  // A failed stream carries no media fields, as nothing could be read from it. A degraded one has
  // them, with a timeout after 12 seconds.
  const probe =
    status === 'fail'
      ? {error_msg: 'Server returned 404 Not Found', probe_status: 'error_ffmpeg', ms: 40, httpStatus: 404}
      : {
          ...media,
          probe_status: status === 'ok' ? 'ok' : 'timeout',
          ms: status === 'ok' ? 180 + index : 12_000,
          httpStatus: 200,
        }
  return {name, streamUrl, streamType: streamType ?? 'live', groupTitle, logo: logoUrl, status, probe}
}

/** The verdicts are fixed: nothing is really opened. */
export function startProbe({body, url, state}: RestRequest): Reply {
  const company = findCompany(state, String(body.companyKey ?? url.searchParams.get('companyKey') ?? ''))
  if (!company) return json({ok: false, error: 'Empresa no encontrada'})
  // Without kinds the filter below matches no entry, so the job is finished with zero results.
  const kinds = Array.isArray(body.kinds) ? body.kinds.map(String) : []
  // A negative limit becomes 0; passed to `slice` as it is, it would cut entries from the end.
  const limit = typeof body.limit === 'number' ? Math.max(0, body.limit) : 60
  const entries = (company.catalog?.entries() ?? []).filter(({streamType}) =>
    kinds.includes(streamType ?? 'live'),
  )
  const results = entries.slice(0, limit).map(probeEntry)

  // An empty kind counts all types. With `ok` false, degraded streams are counted together with
  // the failed ones.
  const count = (kind: string, ok: boolean) =>
    results.filter(({streamType, status}) => (!kind || streamType === kind) && (status === 'ok') === ok)
      .length
  const fail = count('', false)
  // Critical from one third upwards: 20 of 60 is critical, 19 of 60 a warning. With no failures
  // the alert is not used, so an empty job raises none.
  const alert = {
    severity: fail * 3 >= results.length ? 'critical' : 'warning',
    title: `${fail} de ${results.length} streams con problemas`,
    message: 'Revise las señales caídas o degradadas.',
  }
  const job = {
    id: randomUUID(),
    status: 'done',
    checked: results.length,
    total: results.length,
    kinds,
    results,
    summary: {
      total: results.length,
      ok: count('', true),
      fail,
      liveOk: count('live', true),
      liveFail: count('live', false),
      movieOk: count('movie', true),
      movieFail: count('movie', false),
      seriesOk: count('series', true),
      seriesFail: count('series', false),
    },
    alerts: fail ? [alert] : [],
  }
  // Stored under a fresh id, so the map keeps its jobs in the order in which they were started.
  state.console.probes.set(job.id, {startedAtMs: Date.now(), companyKey: company.companyToken, job})
  return json({ok: true, job: unfinished(job)})
}

function unfinished(job: Record<string, unknown>) {
  // Keeps the names of the counts and sets each to 0, so a client finds the same fields in both
  // states.
  const summary = Object.fromEntries(Object.keys(job.summary as object).map(name => [name, 0]))
  return {...job, status: 'running', checked: 0, results: [], summary, alerts: []}
}

/**
 * There is no timer: the state follows from the clock at the moment of reading.
 */
const isDone = ({startedAtMs}: {startedAtMs: number}) => Date.now() - startedAtMs >= probeMs

/** Of the last finished probe: of the named company, or of any. */
export function readProbeSummary({url, state}: RestRequest): Reply {
  const companyKey = url.searchParams.get('companyKey')
  const company = findCompany(state, companyKey)
  // A name that matches no company is refused, while no name at all means the jobs of all
  // companies.
  if (companyKey && !company) return json({ok: false, error: 'Empresa no encontrada'})
  // All jobs take equally long, so the last one started among the finished is also the last to
  // finish.
  const last = Array.from(state.console.probes.values())
    .filter(probe => isDone(probe) && (!company || probe.companyKey === company.companyToken))
    .at(-1)
  return json({ok: true, summary: last?.job.summary ?? null})
}

export function readProbe({path, state}: RestRequest): Reply | undefined {
  const [, id] = /^\/developer\/probe\/jobs\/(.+)$/.exec(path) ?? []
  if (!id) return undefined
  const probe = state.console.probes.get(id)
  if (!probe) return json({ok: false, error: 'Esa revisión ya no existe.'})
  // The stored job is already complete; only the view of it depends on the time.
  return json({ok: true, job: isDone(probe) ? probe.job : unfinished(probe.job)})
}
