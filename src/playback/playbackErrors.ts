export type PlaybackFailure = 'network' | 'codec' | 'error'

const networkSigns =
  /response code:\s*(404|403|502|503|504)|connectexception|failed to connect|connection (refused|reset|abort)|broken pipe|network is unreachable|unable to resolve host|unknownhost|econnrefused|econnreset|enetunreach|etimedout|sockettimeoutexception|offline|host unreachable|no address associated|software caused connection/i
const codecSigns =
  /codec|decoder|format|unsupport|no decod|exoplayback|illegalargument|resource unavailable|-11800|-11828|-11819|-11803|4033|avfoundation/i

/** Players tell what went wrong only in words. */
export function isPlaybackNetworkError(error: unknown): boolean {
  const text = readErrorText(error)
  return networkSigns.test(text) || (/timeout/i.test(text) && /connect|read|socket/i.test(text))
}

export function classifyPlaybackError(error: unknown): PlaybackFailure {
  if (isPlaybackNetworkError(error)) return 'network'
  return codecSigns.test(readErrorText(error)) ? 'codec' : 'error'
}

export function readErrorText(error: unknown): string {
  const {message, localizedDescription, code} = (error ?? {}) as Record<string, unknown>
  return String(message || localizedDescription || code || error || '')
}
