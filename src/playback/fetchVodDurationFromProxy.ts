import {isProxyUrl} from './playbackUrlKinds'

const shortestFilmSec = 60

/** Milliseconds; 0 when the backend doesn't know it. */
export async function fetchVodDurationFromProxy(proxyUrl: string): Promise<number> {
  const url = proxyUrl.trim()
  if (!isProxyUrl(url)) return 0
  try {
    const response = await fetch(`${url}&inline=1`)
    const told = Number(response.headers.get('x-tovix-duration-sec'))
    if (isFilm(told)) return Math.floor(told * 1000)
    const tagged = parseTovixDurationFromM3u8(await response.text())
    return isFilm(tagged) ? Math.floor(tagged * 1000) : 0
  } catch {
    return 0
  }
}

/** Seconds. */
export function parseTovixDurationFromM3u8(text: string): number {
  const seconds = Number(/#EXT-X-TOVIX-DURATION:([\d.]+)/i.exec(text)?.[1])
  return Number.isFinite(seconds) && seconds > 1 ? seconds : 0
}

const isFilm = (seconds: number) => Number.isFinite(seconds) && seconds > shortestFilmSec
