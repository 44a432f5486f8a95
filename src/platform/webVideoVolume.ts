// A browser's video element has three switches for silence, and the browser may refuse sound until a press.

/** The part of a video element that sound needs. */
export type WebVideoElement = Pick<
  HTMLVideoElement,
  'volume' | 'muted' | 'defaultMuted' | 'paused' | 'play' | 'setAttribute' | 'removeAttribute'
>

const isAudible = (level: number) => level > 0.001

export function applyWebVideoWantedVolume(video?: WebVideoElement | null, wantedLevel = 1) {
  const muted = !video || !isAudible(wantedLevel)
  const level = muted ? 0 : Math.min(1, Math.max(0.05, wantedLevel))
  try {
    if (muted) video?.setAttribute('muted', '')
    else video.removeAttribute('muted')
    if (video) {
      video.defaultMuted = muted
      video.muted = muted
      video.volume = level
    }
  } catch {}
  return {muted, level}
}

export function unmuteWebVideo(video?: WebVideoElement | null, wantedLevel = 1): boolean {
  if (!video || !isAudible(wantedLevel)) return false
  applyWebVideoWantedVolume(video, wantedLevel)
  if (video.paused) void startPlayback(video)
  return true
}

/** With sound if the browser allows it, else muted: `needsUnmute` tells that a press is needed. */
export async function playWebVideoPreferAudio(video?: WebVideoElement | null, wantedLevel = 1) {
  if (!video) return {ok: false, needsUnmute: false}
  const wantsSound = isAudible(wantedLevel)
  applyWebVideoWantedVolume(video, wantedLevel)

  const answer = await startPlayback(video)
  if (answer === 'playing') {
    if (wantsSound && video.muted) applyWebVideoWantedVolume(video, wantedLevel)
    return {ok: true, needsUnmute: wantsSound && video.muted}
  }
  if (answer === 'failed' || !wantsSound) return {ok: false, needsUnmute: false}

  applyWebVideoWantedVolume(video, 0)
  const isPlayingMuted = (await startPlayback(video)) === 'playing'
  return {ok: isPlayingMuted, needsUnmute: isPlayingMuted}
}

async function startPlayback(video: WebVideoElement) {
  try {
    await video.play()
    return 'playing'
  } catch (error) {
    // A pause, another source or a broken one end a start too: muting helps none of them, and trying again would
    // play what nobody wants any more.
    return ['AbortError', 'NotSupportedError'].includes((error as Error | undefined)?.name ?? '')
      ? 'failed'
      : 'refused'
  }
}
