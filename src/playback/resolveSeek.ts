import {isProxyUrl, urlCarries} from './playbackUrlKinds'
import {readStreamStartSeconds} from './streamProxyUrl'

type Seek = {
  /** The stream must be converted anew from there. */
  mustRestart?: boolean
  /** The point in the player's own time. */
  playerSec: number
  /** The point in the film. */
  placeSec: number
}

const longestWaitSec = 45

/** A file can be sought anywhere, a stream under conversion only where it has got to. */
export function resolveSeek(
  url: string,
  targetSec: number,
  placeSec: number,
  player: {currentTime: number; bufferedPosition: number},
): Seek {
  const startSec = readStreamStartSeconds(url)
  const playerSec = Math.max(0, targetSec - startSec)
  if (!isProxyUrl(url) || !/[?&]transcode=/i.test(url)) return {playerSec, placeSec: targetSec}

  const isHls = urlCarries(url, 'format', 'hls')
  const told = Number.isFinite(player.currentTime) ? Math.max(0, player.currentTime) : 0
  const shown = Math.max(0, placeSec - startSec)
  const nowSec = shown - told > 1.5 ? shown : told
  if (targetSec < startSec || (isHls && playerSec - nowSec > longestWaitSec)) {
    return {mustRestart: true, playerSec: 0, placeSec: targetSec}
  }
  if (playerSec <= nowSec) return {playerSec, placeSec: targetSec}

  const buffered = Number.isFinite(player.bufferedPosition) ? player.bufferedPosition : 0
  const [margin, least, blind] = isHls ? [1.25, 0.5, 12] : [1, 0, 6]
  const reachable = buffered > nowSec + least ? Math.max(nowSec, buffered - margin) : nowSec + blind
  const reached = Math.min(playerSec, reachable)
  return {playerSec: reached, placeSec: startSec + reached}
}
