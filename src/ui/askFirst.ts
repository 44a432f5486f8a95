import {appAlert, openAppAlerts} from './appAlert'

/** Asks before something is ended or removed; `label` is the button that does it. */
export function askFirst(title: string, question: string, label: string, act: () => void): void {
  // A double press would ask again once the first question is answered.
  if (openAppAlerts.get().some(open => open.title === title && open.message === question)) return
  appAlert(title, question, [
    {text: 'Cancelar', style: 'cancel'},
    {text: label, style: 'destructive', onPress: act},
  ])
}
