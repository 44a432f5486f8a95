import type {Utf8DecoderClass} from './Utf8Decoder.types'

export const Utf8Decoder: Utf8DecoderClass = TextDecoder
