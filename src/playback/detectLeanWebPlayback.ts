/*
 * Decides from the browser's own data whether playback should be sparing. One sign is enough, and
 * outside a browser the answer is false.
 */
import {isBrowser} from '../platform/device'

/**
 * Written in lower case without an i flag, so the user agent must be lowered before the test.
 */
const weakDevice =
  /smart[-_]?tv|googletv|tizen|webos|netcast|hbbtv|bravia|philips|viera|aquos|crkey|chromecast|aft[stbm]|fire tv|silk\/|hisense|tcltv|mibox|freebox|vodafone tv|console|playstation|nintendo|xbox|tv\s*build/

/** A television, stick, console or small computer whose browser has little to spare. */
export function detectLeanWebPlayback(): boolean {
  const {navigator, location} = globalThis as {
    navigator?: {userAgent?: string; deviceMemory?: number; hardwareConcurrency?: number}
    location?: {search?: string}
  }
  // Comes before the switch in the address, which therefore cannot force lean playback without a
  // user agent.
  if (!isBrowser || !navigator?.userAgent) return false
  return (
    /[?&]leanTv=1(&|$)/.test(location?.search ?? '') ||
    weakDevice.test(navigator.userAgent.toLowerCase()) ||
    (navigator.deviceMemory ?? Infinity) <= 2 ||
    (navigator.hardwareConcurrency ?? Infinity) <= 2
  )
}
