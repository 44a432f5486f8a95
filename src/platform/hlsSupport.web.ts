import type {HlsSupport} from './hlsSupport.types'
import {readMediaSource} from './readMediaSource'

export const elementPlaysHls: HlsSupport['elementPlaysHls'] = video => {
  if (!video && scriptFeedsVideo()) return false
  const element = (video as HTMLVideoElement | undefined) ?? document.createElement('video')
  return element.canPlayType('application/vnd.apple.mpegurl') !== ''
}

export const scriptFeedsVideo: HlsSupport['scriptFeedsVideo'] = () =>
  readMediaSource()?.isTypeSupported?.('video/mp4; codecs="avc1.42E01E,mp4a.40.2"') === true
