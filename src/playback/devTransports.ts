import type {PlaybackTransportMode} from '../theme/catalogTypes'
import {playbackUrlLooksLikeHlsManifest, urlCarries} from './playbackUrlKinds'
import {buildStreamProxyPlaybackUrl} from './streamProxyUrl'
import {DEV_TRANSPORT_MODES, devTransportLabel} from './transportModes'

/** One way to a stream, for trying it out by hand. */
export type DevTransport = {
  mode: PlaybackTransportMode
  url: string
  engine: 'hls' | 'ts' | 'file'
  label: string
}

type ProbeRecord = {codec_video?: string | null}

/**
 * The mode that an operator is offered first for what the probe found. Only its name differs: the proxy is asked for
 * the stream in the same words whatever the mode.
 */
export function resolveLiveHealthCodecModeOrder(probe?: ProbeRecord | null): PlaybackTransportMode[] {
  const needsFullConversion = /hevc|h\.?265|mpeg-?[12]|vc1|vp[89]|av1|wmv|msmpeg/i.test(
    probe?.codec_video ?? '',
  )
  return needsFullConversion ? ['ts-full', 'ts-aac', 'ts-smart'] : ['ts-smart', 'ts-full', 'ts-aac']
}

export function buildDevTransport(mode: string, streamUrl: string): DevTransport | null {
  const known = DEV_TRANSPORT_MODES.find(({id}) => id === mode && id !== 'auto')
  const stream = streamUrl?.trim()
  if (!known || !stream) return null
  const url = known.id === 'direct' ? stream : buildStreamProxyPlaybackUrl(stream)
  if (!url) return null
  return {mode: known.id, url, engine: chooseEngine(url), label: devTransportLabel(known.id)}
}

export function buildAutoPreviewTransports(streamUrl: string, probe?: ProbeRecord | null): DevTransport[] {
  const byUrl = new Map<string, DevTransport>()
  for (const mode of [...resolveLiveHealthCodecModeOrder(probe), 'direct']) {
    const transport = buildDevTransport(mode, streamUrl)
    if (transport && !byUrl.has(transport.url.toLowerCase()))
      byUrl.set(transport.url.toLowerCase(), transport)
  }
  return [...byUrl.values()]
}

function chooseEngine(url: string): DevTransport['engine'] {
  if (playbackUrlLooksLikeHlsManifest(url)) return 'hls'
  return urlCarries(url, 'transcode', 'smart', 'full', 'aac') ? 'ts' : 'file'
}
