import {useState} from 'react'
import {createRoot} from 'react-dom/client'
import {StyleSheet, Text, View} from 'react-native'
import type {PlaybackController, PlaybackControllerInput} from '../src/playback/playbackController.types'
import {Reproductor} from '../src/playback/Reproductor'
import {usePlaybackController} from '../src/playback/usePlaybackController'
import {usePlaybackPosition} from '../src/playback/usePlaybackPosition'

declare global {
  interface Window {
    /** Selects a stream as the root screen does; an empty URL closes the player. */
    play: (url: string, more?: Partial<PlaybackControllerInput>) => void
    controller: PlaybackController
  }
}

/** The playback controller and its picture, with nothing around them. Plays the URL after its own "#" at once. */
function PlaybackPage() {
  const [input, setInput] = useState<PlaybackControllerInput>({playbackUrl: location.hash.slice(1)})
  const controller = usePlaybackController(input)
  const {positionMillis} = usePlaybackPosition(controller.positionStore)
  window.play = (url, more) => setInput({playbackUrl: url, ...more})
  window.controller = controller

  return (
    <View style={styles.page}>
      <Reproductor player={controller.nativePlayer} />
      <Text style={styles.state}>{controller.channelError || `${Math.floor(positionMillis / 1000)} s`}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  page: {width: 640, height: 360, backgroundColor: 'black'},
  state: {color: 'white'},
})

createRoot(document.getElementById('root')!).render(<PlaybackPage />)
