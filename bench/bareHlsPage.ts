import Hls from 'hls.js'
import {buildWebHlsConfig} from '../src/platform/webBufferSettings'

/** The least that a page needs to change channels with the same script player. */
const video = document.createElement('video')
video.width = 640
document.body.append(video)
let hls: Hls | undefined

window.play = url => {
  hls?.destroy()
  if (!url) return
  hls = new Hls(buildWebHlsConfig({}))
  hls.loadSource(url)
  hls.attachMedia(video)
  void video.play()
}
