import {Dimensions} from 'react-native'
import {readBuildSetting} from '../config/buildSettings'
import {isTvDevice} from '../platform/device'

export type StreamStats = {
  ok: true
  device?: {id?: string; label?: string}
  source?: {video?: string; audio?: string}
  output?: {video?: string; audio?: string; note?: string; format?: string}
  transcode?: {effective?: string; label?: string}
  request?: {format?: string}
}

const forwardedParameters = ['ref', 'root', 'ua', 'transcode', 'format', 'client', 'device']

export function isPlayerStatsEnabled(): boolean {
  return ['1', 'true', 'yes'].includes(readBuildSetting('TOVIX_PLAYER_STATS').toLowerCase())
}

/** Empty when there is nobody to ask. */
export function buildStreamStatsRequestUrl(playbackUrl?: string, apiBase?: string): string {
  const stream = parseUrl(String(playbackUrl ?? '').trim())
  if (!stream) return ''
  const isProxy = /\/stream$/i.test(stream.pathname) || stream.searchParams.has('url')
  const origin = String(apiBase ?? '').replace(/\/+$/, '') || (isProxy ? stream.origin : '')
  const upstream = isProxy ? stream.searchParams.get('url') : String(playbackUrl).trim()
  if (!origin || !upstream) return ''

  const query = new URLSearchParams({url: upstream})
  for (const name of isProxy ? forwardedParameters : []) {
    const value = stream.searchParams.get(name)
    if (value) query.append(name, value)
  }
  return `${origin}/stream/stats?${query}`
}

export async function fetchStreamStats(
  playbackUrl?: string,
  apiBase?: string,
  {signal}: {signal?: AbortSignal} = {},
): Promise<StreamStats | null> {
  const url = buildStreamStatsRequestUrl(playbackUrl, apiBase)
  if (!url) return null
  const response = await fetch(url, {headers: {Accept: 'application/json'}, signal})
  if (!response.ok) return null
  const answer = await response.json()
  return answer?.ok === true ? answer : null
}

export function detectLocalDeviceClass(): 'android-tv' | 'android-phone' {
  if (isTvDevice()) return 'android-tv'
  const {width = 0, height = 0} = Dimensions.get('window') ?? {}
  const isLarge = width >= height && height >= 540 && width >= 960
  return isLarge ? 'android-tv' : 'android-phone'
}

/** What the address itself says about the way of the stream. */
export function readTranscodeMode(playbackUrl = ''): string {
  const marks = [
    ['transcode=full', 'FULL'],
    ['transcode=aac', 'AAC'],
    ['transcode=smart', 'SMART'],
    ['format=hls', 'HLS'],
    ['/stream?', 'PROXY'],
  ]
  const url = playbackUrl.toLowerCase()
  return marks.find(([mark]) => url.includes(mark))?.[1] ?? 'DIRECT'
}

function parseUrl(text: string) {
  try {
    return text ? new URL(text) : null
  } catch {
    return null
  }
}
