/*
 * Turns one film or episode address into an ordered list of playback attempts. The ending of the
 * address gives its format, the format decides which extensions to try, and each extension that
 * can be swapped in gives one more seed address. The plan then pairs the seeds with transcode
 * settings that depend on the platform. Nothing here checks that an address answers, so the order
 * of the list is the whole preference handed to the caller.
 */
import {parseHttpUrl} from '../catalog/plainUrl'
import {lastPathSegment, pathSegments, unwrapProxyUrl} from './playbackUrlKinds'

export type VodFormat = 'named-ts' | 'mp4' | 'mkv' | 'm3u8' | 'avi' | 'ts-id' | 'numeric' | 'unknown'
export type VodPlatformKey = 'web-chrome' | 'android' | 'ios'
export type VodPlanStep = {
  seed: string
  format: 'hls' | 'mpegts'
  transcode: 'aac' | 'full'
  allowVodTranscode: true
}
type FindCandidates = (url: string) => string[]

const seedLimit = 3

/**
 * The lookahead accepts the extension before a query, a fragment or the end: `film.ts?x=1` matches
 * 'ts', `film.tsx` does not.
 */
const endsIn = (url: string, extension: string) => new RegExp(`\\.${extension}(?=[?#]|$)`, 'i').test(url)

/** A whole film in one MPEG-TS file: it has a name, where channels have a number and segments count up. */
export function isVevuduveStyleNamedTsVod(url = ''): boolean {
  const file = unwrapProxyUrl(url.trim())
  if (!endsIn(file, 'ts') || /\/live\//i.test(file)) return false
  // `/seg12.ts` and `/segment-3.ts` have a digit right before the extension, so they count as
  // pieces of a stream, not as a film.
  if (/\/seg[^/]*\d\.ts(?=[?#]|$)/i.test(file)) return false
  const name = lastPathSegment(file)
  return /\.ts$/i.test(name) && !/^\d+\.ts$/i.test(name)
}

/**
 * The order of the tests matters: the named film goes first, so 'ts-id' is left for live paths,
 * segments and purely numeric names.
 */
export function classifyVodFormat(url = ''): VodFormat {
  if (isVevuduveStyleNamedTsVod(url)) return 'named-ts'
  const file = unwrapProxyUrl(url.trim())
  if (endsIn(file, 'mp4')) return 'mp4'
  if (endsIn(file, 'mkv')) return 'mkv'
  if (endsIn(file, 'm3u8') || /[?&]type=m3u/i.test(file)) return 'm3u8'
  if (endsIn(file, 'avi')) return 'avi'
  if (endsIn(file, 'ts')) return 'ts-id'
  return /^\d+$/.test(lastPathSegment(file)) ? 'numeric' : 'unknown'
}

/**
 * These are suggestions in order of preference. A named film gets none, since its name is kept as
 * it stands.
 */
export function vodExtensionProbeOrder(url = ''): string[] {
  switch (classifyVodFormat(url)) {
    case 'named-ts':
      return []
    case 'mkv':
      return ['.mkv', '.mp4']
    case 'm3u8':
      return ['.m3u8', '.mkv', '.mp4']
    case 'avi':
      return ['.mkv', '.mp4', '.avi']
    case 'ts-id':
      return ['.ts', '.mkv', '.mp4']
    default:
      return /\/series\/|type=series/i.test(unwrapProxyUrl(url.trim())) ? ['.mkv', '.mp4'] : ['.mp4', '.mkv']
  }
}

/** The URL itself, then the same film under the file extensions that such servers know it by. */
export function resolveVodUpstreamSeeds(url = '', findCandidates: FindCandidates = same => [same]): string[] {
  const asked = url.trim()
  if (!asked) return []
  // Only the first non-empty candidate is used; if there is none, the asked address serves.
  const base = findCandidates(asked).find(Boolean) ?? asked
  if (isVevuduveStyleNamedTsVod(asked) || isVevuduveStyleNamedTsVod(base)) return [base]

  const seeds = [base]
  // The extensions follow the asked address but are put on the base. For `/movie/u/p/5.mkv`,
  // '.mkv' rebuilds the base and is dropped as a duplicate, then '.mp4' is added, which gives two
  // seeds.
  for (const extension of vodExtensionProbeOrder(asked)) {
    const seed = withExtension(base, extension)
    if (seed && !seeds.some(known => known.toLowerCase() === seed.toLowerCase())) seeds.push(seed)
  }
  return seeds.slice(0, seedLimit)
}

export function buildVodPlaybackTransportPlan(
  url: string,
  platform: VodPlatformKey,
  findCandidates?: FindCandidates,
): VodPlanStep[] {
  const seeds = resolveVodUpstreamSeeds(url, findCandidates)
  // One step per seed here, two at the most. The other platforms get two steps per seed, so up to
  // six, with the 'aac' step of a seed before its 'full' one.
  if (platform === 'web-chrome') return seeds.slice(0, 2).map(seed => planStep(seed, 'mpegts', 'aac'))
  return seeds.flatMap(seed => [planStep(seed, 'hls', 'aac'), planStep(seed, 'hls', 'full')])
}

export function resolveVodPlatformKey({os, isAppleWeb}: {os: string; isAppleWeb?: boolean}): VodPlatformKey {
  // An Apple browser falls through to 'ios', as does every other system that is not 'android'.
  if (os === 'web' && !isAppleWeb) return 'web-chrome'
  return os === 'android' ? 'android' : 'ios'
}

const planStep = (
  seed: string,
  format: VodPlanStep['format'],
  transcode: VodPlanStep['transcode'],
): VodPlanStep => ({seed, format, transcode, allowVodTranscode: true})

function withExtension(url: string, extension: string): string {
  const target = parseHttpUrl(url)
  const segments = pathSegments(url)
  const id = segments.at(-1)?.replace(/\.(mp4|mkv|avi|m3u8|ts)$/i, '') ?? ''
  // Swapping needs a path that starts with movie or series and ends in a numeric id. Anything else
  // gives an empty string, which the caller skips.
  if (!target || segments.length < 2 || !/^(movie|series)$/i.test(segments[0]) || !/^\d+$/.test(id)) return ''
  target.pathname = `/${[...segments.slice(0, -1), id + extension].join('/')}`
  return target.href
}
