/**
 * Makes the data that the developer console starts with: sample stream requests and watchdog runs,
 * beside empty maps for probes and published playlists. makeConsole builds everything anew on each
 * call, so two states share no arrays, and the times are counted back from the moment of the call.
 * Two small builders hold the defaults, and each sample names just what sets it apart. Requests
 * carry no session id; sessionKeyOf derives one from three of their fields.
 */
interface StreamRequest {
  requestId: string
  targetUrl: string
  requesterIp: string
  targetOrigin: string
  accountScope: string
  codecLabel: string
  format: string
  transcode: string | null
  startedAt: string
}

export interface WatchdogRun {
  id: string
  startedAt: string
  triggeredBy: 'manual' | 'auto'
  durationMs: number
  error: string | null
  scopeLabel: string
  companiesChecked: number
  companiesRegistered: number
  totals: {checked: number; ok: number; downNew: number; recovered: number; degraded: number}
  companies: Record<string, unknown>[]
}

/** What the developer console watches and steers. */
export interface Console {
  requests: StreamRequest[]
  /**
   * New runs belong at the front if the order of the samples is to hold, as they are listed from
   * newest to oldest.
   */
  watchdog: {enabled: boolean; scope: string; runs: WatchdogRun[]}
  probes: Map<string, {startedAtMs: number; companyKey: string; job: Record<string, unknown>}>
  /** Published playlists by file name. */
  labLists: Map<string, {name: string; m3u: string}>
}

const minuteMs = 60_000

export const sessionKeyOf = ({requesterIp, targetOrigin, accountScope}: StreamRequest) =>
  [requesterIp, targetOrigin, accountScope].join('|')

/** What the watchdog can check; the last one is everything. */
export const scopes: Record<string, {label: string; kind?: string}> = {
  lives: {label: 'lives', kind: 'live'},
  peliculas: {label: 'películas', kind: 'movie'},
  series: {label: 'series', kind: 'series'},
  radio: {label: 'radio', kind: 'radio'},
  all: {label: 'todo'},
}

function makeRequests(): StreamRequest[] {
  const targetOrigin = 'http://proveedor.example:8080'
  // The number sets the id, the stream and the age: request 2 plays `102.ts` and began 14 minutes
  // ago.
  const request = (number: number, changes: Partial<StreamRequest>): StreamRequest => ({
    requestId: `muestra-${number}`,
    targetUrl: `${targetOrigin}/live/demo/demo/${100 + number}.ts`,
    requesterIp: '198.51.100.20',
    targetOrigin,
    accountScope: 'demo',
    codecLabel: 'H.264 / AAC',
    format: 'ts',
    transcode: null,
    startedAt: new Date(Date.now() - number * 7 * minuteMs).toISOString(),
    ...changes,
  })
  return [
    request(1, {}),
    request(2, {codecLabel: 'HEVC / E-AC-3', transcode: 'aac'}),
    request(3, {requesterIp: '198.51.100.77', format: 'hls'}),
  ]
}

function makeRuns(): WatchdogRun[] {
  // The defaults describe an automatic run over one company. Its counts stand twice, in the totals
  // and in the company's entry, so a sample that changes one has to change the other. In both, ok,
  // downNew, recovered and degraded add up to checked: 118 + 0 + 1 + 1 = 120.
  const run = (number: number, minutesAgo: number, changes: Partial<WatchdogRun>): WatchdogRun => ({
    id: `ronda-${number}`,
    startedAt: new Date(Date.now() - minutesAgo * minuteMs).toISOString(),
    triggeredBy: 'auto',
    durationMs: 41_300,
    error: null,
    scopeLabel: 'lives',
    companiesChecked: 1,
    companiesRegistered: 25,
    totals: {checked: 120, ok: 118, downNew: 0, recovered: 1, degraded: 1},
    companies: [
      {
        companyKey: 'brumal__t1',
        name: 'Brumal TV',
        checked: 120,
        catalogTotal: 120,
        catalogUnfiltered: 221,
        ok: 118,
        downNew: 0,
        recovered: 1,
        degraded: 1,
        note: null,
        downNames: [],
        recoveredNames: ['Canal 9'],
      },
    ],
    ...changes,
  })
  // A throwaway run, made to get at the default company entry, which the manual run below copies
  // with other counts.
  const [company] = run(0, 0, {}).companies
  // Newest first: 6, 20 and 34 minutes ago. The last one failed, so it checked no company and all
  // its totals are zero.
  return [
    run(3, 6, {}),
    run(2, 20, {
      triggeredBy: 'manual',
      totals: {checked: 120, ok: 117, downNew: 2, recovered: 0, degraded: 1},
      companies: [
        {
          ...company,
          ok: 117,
          downNew: 2,
          recovered: 0,
          downNames: ['Señal caída', 'Canal 9'],
          recoveredNames: [],
        },
      ],
    }),
    run(1, 34, {
      durationMs: 900,
      error: 'El proveedor IPTV no responde.',
      companiesChecked: 0,
      totals: {checked: 0, ok: 0, downNew: 0, recovered: 0, degraded: 0},
      companies: [],
    }),
  ]
}

export const makeConsole = (): Console => ({
  requests: makeRequests(),
  watchdog: {enabled: true, scope: 'lives', runs: makeRuns()},
  probes: new Map(),
  labLists: new Map(),
})
