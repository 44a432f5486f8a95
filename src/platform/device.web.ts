import {detectWebTv} from './detectWebTv'
import type {Device} from './device.types'

const SWITCH_KEY = 'tovix_force_tv'
const isSmartTv = detectWebTv(globalThis.navigator?.userAgent)

let isForced = readSwitch()

export const isBrowser: Device['isBrowser'] = true

export const os: Device['os'] = 'web'

export const userAgent: Device['userAgent'] = globalThis.navigator?.userAgent ?? ''

export const isTvDevice: Device['isTvDevice'] = () => isSmartTv || isForced

export const isForceTvPreview: Device['isForceTvPreview'] = () => isForced

export const clearForceTvPreview: Device['clearForceTvPreview'] = () => {
  isForced = false
  try {
    localStorage.removeItem(SWITCH_KEY)
  } catch {}
}

/** A browser that blocks storage throws on the mere access. */
function readSwitch() {
  try {
    return ['1', 'true'].includes(localStorage.getItem(SWITCH_KEY) ?? '')
  } catch {
    return false
  }
}
