import type {TvClientScreen} from '../../session/tvClientScreens'

const icons = ['🎬', '📺', '🍿', '🎞️', '📡', '🛰️', '🎧', '📻', '🎥']

/** A screen has the same icon at each login. */
export function pickScreenIcon({id, dispositivo}: Pick<TvClientScreen, 'id' | 'dispositivo'>): string {
  const text = `${id}-${dispositivo ?? null}`.trim()
  let hash = 0
  for (let at = 0; at < text.length; at++) hash = (Math.imul(hash, 31) + text.charCodeAt(at)) >>> 0
  return icons[hash % icons.length]
}
