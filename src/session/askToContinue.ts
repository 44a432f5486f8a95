import {appAlert} from '../ui/appAlert'

type Answers = {continueThere: () => void; startOver: () => void}

/** Only a film barely begun or as good as over needs no question. */
export function isHalfSeen(progressRatio: number): boolean {
  return progressRatio > 0.02 && progressRatio < 0.96
}

export function askToContinue({continueThere, startOver}: Answers): void {
  appAlert(
    '¿Continuamos?',
    'Ya tenías esta película vista. ¿Quieres seguir desde donde la dejaste o empezar desde 0?',
    [
      {text: 'Desde 0', style: 'cancel', onPress: startOver},
      {text: 'Continuar', style: 'default', isPreferred: true, onPress: continueThere},
    ],
  )
}
