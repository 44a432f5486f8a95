import type {HlsSupport} from './hlsSupport.types'

export const elementPlaysHls: HlsSupport['elementPlaysHls'] = () => false

export const scriptFeedsVideo: HlsSupport['scriptFeedsVideo'] = () => false
