import {useRef} from 'react'
import {type HomeSection, isModuleSection} from '../home/homeSection'
import {leaveApp} from '../platform/leaveApp'
import {appAlert} from '../ui/appAlert'
import {runTvModalBackHandlers} from '../ui/tvModalBack'
import {usePageBack} from './usePageBack'

type ShellBackInput = {
  isHome: boolean
  homeSection: HomeSection
  setHomeSection: (section: string) => void
  isPlaying: boolean
  tvRemote: boolean
  exitNativeFullscreenIfActive: () => boolean
  goBackInLive: () => boolean
  /** Closes the open film or episode; false when there is none. */
  closeTitle: () => boolean
}

/** One step back: out of fullscreen, the player, the section, the app. Answers whether it used the key. */
export function useShellBack(input: ShellBackInput): () => boolean {
  const {isHome, homeSection, setHomeSection} = input
  const isAskingToLeave = useRef(false)

  const leaveSection = () => {
    if (isModuleSection(homeSection)) {
      if (input.exitNativeFullscreenIfActive()) return
      const isLive = homeSection === 'live' || homeSection === 'radio'
      if (isLive ? input.goBackInLive() : input.closeTitle()) return
    }
    setHomeSection('')
  }

  const askToLeave = () => {
    if (isAskingToLeave.current) return
    isAskingToLeave.current = true
    const stay = () => {
      isAskingToLeave.current = false
    }
    const leave = () => {
      stay()
      leaveApp()
    }
    appAlert('Salir de la aplicación', '¿Desea cerrar la aplicación?', [
      {text: 'Cancelar', style: 'cancel', onPress: stay},
      {text: 'Salir', style: 'destructive', onPress: leave},
    ])
  }

  const onBack = () => {
    if (!isHome) return false
    if (homeSection) leaveSection()
    else if (input.tvRemote) askToLeave()
    else return false
    return true
  }

  const level = !isHome || !homeSection ? 0 : input.isPlaying ? 2 : 1
  usePageBack(level, () => runTvModalBackHandlers() || (homeSection !== '' && onBack()))
  return onBack
}
