import {appAlert} from '../appAlert'

/** Asks before something is ended or removed; `label` is the button that does it. */
export function askFirst(title: string, question: string, label: string, act: () => void): void {
  appAlert(title, question, [
    {text: 'Cancelar', style: 'cancel'},
    {text: label, style: 'destructive', onPress: act},
  ])
}
