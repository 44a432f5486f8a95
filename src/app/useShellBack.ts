import {isModuleSection} from '../home/homeSection'
import {leaveApp} from '../platform/leaveApp'
import type {PlaybackController} from '../playback/playbackController.types'
import {askFirst} from '../ui/askFirst'
import {useBackStep} from '../ui/useBackStep'
import type {HomeSections} from './useHomeSections'
import type {LiveChannelControl} from './useLiveChannelControl'
import type {SelectedTitles} from './useSelectedTitles'

type ShellBackInput = {
  sections: Pick<HomeSections, 'homeSection' | 'setHomeSection'>
  live: Pick<LiveChannelControl, 'goBackInLive'>
  titles: Pick<SelectedTitles, 'closeTitle' | 'selectedMovieChannel' | 'selectedSeriesChannel'>
  playback: {
    playbackUrl: string
    controller: Pick<PlaybackController, 'exitNativeFullscreenIfActive' | 'nativeVideoFullscreen'>
  }
  tvRemote: boolean
}

/** For the browser's back button alone: a key finds its way by itself. */
const useShellStep = (isOpen: boolean, close: () => void) => useBackStep(close, {isOpen, takesKey: false})

/** One step back: out of fullscreen, the player, the section, the app. Answers whether it used the key. */
export function useShellBack(input: ShellBackInput): () => boolean {
  const {live, titles, playback, tvRemote} = input
  const {homeSection, setHomeSection} = input.sections
  const isPlaying = playback.playbackUrl !== ''

  const leaveSection = () => {
    if (isModuleSection(homeSection)) {
      if (playback.controller.exitNativeFullscreenIfActive()) return
      // A title covers its section as soon as it is chosen. A channel doesn't before it plays, and in the panel's
      // preview it never does.
      if (titles.closeTitle() || (live.goBackInLive() && isPlaying)) return
    }
    setHomeSection('')
  }

  const onBack = () => {
    if (homeSection) leaveSection()
    else if (tvRemote) askFirst('Salir de la aplicación', '¿Desea cerrar la aplicación?', 'Salir', leaveApp)
    else return false
    return true
  }

  const isPlayerOpen =
    isPlaying || titles.selectedMovieChannel !== null || titles.selectedSeriesChannel !== null
  const isSectionOpen = homeSection !== ''
  useShellStep(isSectionOpen, () => setHomeSection(''))
  useShellStep(isSectionOpen && isPlayerOpen, () => titles.closeTitle() || live.goBackInLive())
  useShellStep(playback.controller.nativeVideoFullscreen, playback.controller.exitNativeFullscreenIfActive)
  return onBack
}
