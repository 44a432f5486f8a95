/*
 * Turns a probe record into short labelled badges, each with a tone, in a fixed order. Every field
 * passes through `readProbeText` first, so the badge rules only need to tell empty from filled.
 */
import {maskUrls} from '../../config/maskUrls'
import type {HealthProbeRecord} from '../api/operations'

export type BadgeTone = 'red' | 'grey' | 'orange' | 'green' | 'violet' | 'blue' | 'slate' | 'cyan' | 'stone'
export type CodecBadgeText = {text: string; tone: BadgeTone}

/** Empty for what the prober didn't know. */
export function readProbeText(value: unknown): string {
  // The pattern must match the whole text: "N/A" becomes empty, but "n/a @ Ln/a" passes and is
  // dropped by the profile's own rule.
  const text = String(value ?? '').trim()
  return /^(n\/a|na|unknown|null)$/i.test(text) ? '' : text
}

/**
 * `listCodecBadges` unpacks the values by position, so both orders must change together.
 */
const mediaFields = [
  'codec_video',
  'codec_audio',
  'resolution',
  'fps',
  'bitrate',
  'kind',
  'perfil',
  'pix_fmt',
] as const

const noData: CodecBadgeText = {text: 'SIN DATOS FFPROBE', tone: 'grey'}

export function listCodecBadges(probe: HealthProbeRecord | null | undefined): CodecBadgeText[] {
  if (!probe || typeof probe !== 'object') return [noData]
  const [video, audio, resolution, fps, bitrate, kind, profile, pixels] = mediaFields.map(field =>
    readProbeText(probe[field]),
  )
  // The error is shown only when all eight fields are empty. It is masked before the cut to 40
  // characters, so `maskUrls` sees the whole text.
  if (mediaFields.every(field => !readProbeText(probe[field]))) {
    const error = readProbeText(probe.error_msg)
    return [error ? {text: `FFPROBE: ${maskUrls(error).slice(0, 40)}`, tone: 'red'} : noData]
  }
  const badges: (CodecBadgeText | false)[] = [
    video !== '' && {text: `V: ${video.toUpperCase()}`, tone: /hevc|265/i.test(video) ? 'orange' : 'green'},
    audio !== '' && {text: `A: ${audio.toUpperCase()}`, tone: /ac3|dolby/.test(audio) ? 'violet' : 'blue'},
    {text: resolution, tone: 'slate'},
    fps !== '' && fps !== '0/0' && {text: `${fps} FPS`, tone: 'slate'},
    {text: bitrate, tone: 'slate'},
    kind !== '' && {text: `CONT: ${kind.toUpperCase()}`, tone: kind === 'hls' ? 'cyan' : 'grey'},
    profile !== '@ L' && profile !== 'n/a @ Ln/a' && {text: profile, tone: 'stone'},
    pixels !== '' && {text: `PIX: ${pixels.toUpperCase()}`, tone: 'stone'},
  ]
  // Resolution, bitrate and profile may still be empty texts here; the second filter drops them.
  return badges.filter(badge => badge !== false).filter(({text}) => text !== '')
}
