import {useState} from 'react'
import {createRoot} from 'react-dom/client'
import {View} from 'react-native'
import {createVideoPlayer} from '../../src/platform/video'
import type {VideoPlayer} from '../../src/platform/video.types'
import {buildNativeVideoSource} from '../../src/playback/buildNativeVideoSource'
import {Reproductor} from '../../src/playback/Reproductor'

declare global {
  interface Window {
    player: VideoPlayer
    /** Opens a stream in a new player; answers the player and how often it stopped since it began. */
    openVideo: (url: string) => {player: VideoPlayer; stops: number}
    /** Moves the picture to another place of the page, or to none. */
    showAt: (place: 'left' | 'right' | 'nowhere') => void
  }
}

window.openVideo = url => {
  const opened = {player: createVideoPlayer(), stops: 0}
  opened.player.muted = true
  opened.player.listen('playingChange', ({isPlaying}) => {
    if (!isPlaying) opened.stops += 1
  })
  void opened.player.replaceAsync(buildNativeVideoSource(url))
  opened.player.play()
  return opened
}

function VideoPage() {
  const [place, setPlace] = useState('left')
  window.showAt = setPlace
  return ['left', 'right'].map(side => (
    <View key={side} style={{width: 320, height: 180}}>
      {side === place && <Reproductor player={window.player} />}
    </View>
  ))
}

window.player = createVideoPlayer()
createRoot(document.getElementById('root')!).render(<VideoPage />)
