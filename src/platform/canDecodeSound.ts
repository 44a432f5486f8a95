import {readMediaSource} from './readMediaSource'

/** Of sounds that only some browsers know, by the name that lists give them. */
export const canDecodeSound = (codec: string): boolean =>
  readMediaSource()?.isTypeSupported(`audio/mp4; codecs="${codec}"`) === true
