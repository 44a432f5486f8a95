import type {PlaybackController, PlaybackControllerInput} from './playbackController.types'

export function usePlaybackController(_input: PlaybackControllerInput): PlaybackController {
  throw new Error('Not built yet')
}
