import {useEffect, useRef, useSyncExternalStore} from 'react'
import {focusField} from '../../platform/focusField'
import {openAppAlerts} from '../appAlert'

/** Nothing has the focus after a form was sent, since its button was off meanwhile: one types on in this field. */
export function useFocusAfterAlert(formId: string, feedback: {label?: string} | null) {
  const [alert] = useSyncExternalStore(openAppAlerts.subscribe, openAppAlerts.get)
  const wasAlerted = useRef(false)
  useEffect(() => {
    if (feedback && wasAlerted.current && !alert) focusField(formId, feedback.label)
    wasAlerted.current = alert !== undefined
  }, [formId, feedback, alert])
}
