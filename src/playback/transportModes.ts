/*
 * Holds the list of transport modes an operator can pin and puts names to them. A pin is trimmed
 * and lower-cased before it is looked up; when it names no mode of the list, the label is worked
 * out from the URL that is playing.
 */
import type {PlaybackTransportMode} from '../theme/catalogTypes'
import {endsInM3u8, isProxyUrl, urlCarries} from './playbackUrlKinds'

/**
 * Ids must stay lower case, since pins are lower-cased before they are compared.
 */
export const DEV_TRANSPORT_MODES: {id: PlaybackTransportMode; label: string; hint: string}[] = [
  {id: 'auto', label: 'AUTO', hint: 'Cadena con fallback: AAC / TS·FULL / HLS·FULL / directo'},
  {id: 'direct', label: 'DIRECTO', hint: 'URL del proveedor sin proxy'},
  {id: 'remux', label: 'REMUX HLS', hint: 'format=hls passthrough (rápido, H.264+AAC)'},
  {id: 'raw', label: 'PASSTHROUGH', hint: 'Proxy sin transformar (mp4/ts tal cual)'},
  {id: 'ts-aac', label: 'TS · AAC', hint: 'MPEG-TS solo audio a AAC'},
  {id: 'ts-smart', label: 'TS · SMART', hint: 'MPEG-TS transcode inteligente'},
  {id: 'ts-full', label: 'TS · FULL', hint: 'MPEG-TS reencode completo H.264+AAC'},
  {id: 'hls-aac', label: 'HLS · AAC', hint: 'HLS remux audio a AAC'},
  {id: 'hls-full', label: 'HLS · FULL', hint: 'HLS reencode completo H.264+AAC'},
]

const findMode = (id: string) => DEV_TRANSPORT_MODES.find(mode => mode.id === id)

export const devTransportLabel = (id = '') => findMode(id)?.label ?? id.toUpperCase()

/** The mode that the operator pinned on an entry; empty when the plan is free to choose. */
export function readPinnedMode(pinned: string | null | undefined): string {
  // Unknown ids are passed on as they are, so callers have to check the result against the list.
  const id = (pinned ?? '').trim().toLowerCase()
  return id === 'auto' ? '' : id
}

/** How the stream reaches the player, in the operator's words. */
export function describePlaybackTransportLabel(url = '', pinned?: string | null): string {
  const mode = readPinnedMode(pinned)
  if (findMode(mode)) return devTransportLabel(mode)
  // With no URL yet, an 'auto' pin can still show as AUTO, and no pin gives an empty label.
  if (!url) return devTransportLabel((pinned ?? '').trim().toLowerCase())

  const isHls = urlCarries(url, 'format', 'hls') || /\/hls\//i.test(url) || endsInM3u8(url)
  // Checked before the plain proxy labels, because a converted stream would otherwise be shown as
  // a mere remux or passthrough.
  for (const transcode of ['full', 'smart', 'aac']) {
    if (urlCarries(url, 'transcode', transcode)) return `${isHls ? 'HLS' : 'TS'} · ${transcode.toUpperCase()}`
  }
  if (isProxyUrl(url)) return isHls ? 'REMUX HLS' : 'PASSTHROUGH'
  return 'DIRECTO'
}
