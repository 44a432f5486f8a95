import {isBackendStreamFallbackEnabled} from '../config/appEnvironment'
import {readBooleanWord, readEnvironment} from '../config/buildSettings'
import {isTvDevice} from '../platform/device'

export type Ac3TranscodeMode = 'off' | 'required' | 'fallback'

export const isNativeHlsFirstEnabled = () =>
  readBooleanWord(readEnvironment('TOVIX_NATIVE_HLS_FIRST')) === true

export function resolveAndroidAc3TranscodeMode(): Ac3TranscodeMode {
  if (isTvDevice()) return 'off'
  const word = readEnvironment('TOVIX_ANDROID_AC3_TRANSCODE').toLowerCase()
  if (['required', 'always', 'proxy', 'force'].includes(word)) return 'required'
  return word === 'fallback' || readBooleanWord(word) ? 'fallback' : 'off'
}

export const isAacTranscodeFallbackEnabled = () =>
  isBackendStreamFallbackEnabled() && resolveAndroidAc3TranscodeMode() !== 'off'
