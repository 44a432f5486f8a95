import type {MpegtsPlayerError} from './webMpegtsPlayer.types'

export function formatMpegtsPlayerError(type?: string, detail?: string, info?: unknown): MpegtsPlayerError {
  return {type, detail, info, text: `${type ?? ''} ${detail ?? ''}`.toLowerCase()}
}
