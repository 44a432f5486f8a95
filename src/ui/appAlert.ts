export type AppAlertButton = {
  text?: string
  style?: 'default' | 'cancel' | 'destructive'
  /** Has the focus. The others are answers like it: going back gives none. */
  isPreferred?: boolean
  onPress?: () => void
}

export type AppAlert = {id: number; title: string; message: string; buttons: AppAlertButton[]}

let alerts: AppAlert[] = []
let lastId = 0
const listeners = new Set<() => void>()

/** Shows a message or asks for a confirmation, from anywhere. Alerts wait for one another in their order. */
export function appAlert(title: unknown, message?: unknown, buttons?: AppAlertButton[]): void {
  const alert = {
    id: ++lastId,
    title: readText(title) || 'Aviso',
    message: readText(message),
    buttons: buttons?.length ? buttons : [{text: 'OK'}],
  }
  setAlerts([...alerts, alert])
}

/** Closes the alert before its button acts, so that the handler may show the next one. */
export function answerAppAlert(alert: AppAlert, button?: AppAlertButton): void {
  if (!alerts.includes(alert)) return
  setAlerts(alerts.filter(open => open !== alert))
  button?.onPress?.()
}

/** Without an answer. */
export const dropAppAlerts = (): void => setAlerts([])

export const openAppAlerts = {
  get: () => alerts,
  subscribe: (listener: () => void) => {
    listeners.add(listener)
    return () => listeners.delete(listener)
  },
}

function setAlerts(next: AppAlert[]) {
  alerts = next
  for (const listener of listeners) listener()
}

function readText(value: unknown) {
  return String(value ?? '').trim()
}
