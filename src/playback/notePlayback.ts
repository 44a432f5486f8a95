/*
 * Writes playback notes to the log while a build setting asks for them, and sums up a transport's
 * URL for such a note. The setting is read again at each note, so nothing is remembered between
 * calls.
 */
import {readBooleanWord, readBuildSetting} from '../config/buildSettings'
import {log} from '../config/log'
import {maskUrls} from '../config/maskUrls'
import {isProxyUrl, urlCarries} from './playbackUrlKinds'

const isPlaybackDebugOn = () => readBooleanWord(readBuildSetting('TOVIX_PLAYBACK_DEBUG')) === true

/** For whoever follows a stream's way through its transports; silent unless the build asks for it. */
export function noteTransport(text: string, details: Record<string, unknown>): void {
  if (isPlaybackDebugOn()) log.log(`[DEBUG][transport] ${text}`, details)
}

export function notePlayback(text: string, details: Record<string, unknown>): void {
  if (isPlaybackDebugOn()) log.warn(`[DEBUG][error] ${text}`, details)
}

export function describeTransportStep(url: string, index: number, total: number) {
  // The URL is masked whole and cut to 160 characters afterwards, since a cut through it first
  // could keep a mask from matching.
  return {index, total, url: maskUrls(url).slice(0, 160), kind: describeKind(url)}
}

function describeKind(url: string): string {
  const isHls = urlCarries(url, 'format', 'hls')
  if (isProxyUrl(url)) {
    const transcode = ['full', 'smart', 'aac'].find(mode => urlCarries(url, 'transcode', mode))
    if (transcode) return `${isHls ? 'hls-remux' : 'proxy'}-${transcode}`
    return isHls ? 'hls-proxy' : 'proxy'
  }
  if (/\.m3u8/i.test(url)) return 'hls-direct'
  // A path that ends in a number counts as a transport stream: `/u/p/7?x=1` gives `ts-direct`,
  // while `/u/p/7.ts` gives `direct`.
  return /\/\d+(?=[?#]|$)/.test(url) ? 'ts-direct' : 'direct'
}
