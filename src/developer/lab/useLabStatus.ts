/*
 * Holds the one message that the lab shows and clears it after its time, if it has one. A message
 * told while the user is elsewhere goes to tellUser as well, with the company's name put in.
 */
import {useEffect, useState} from 'react'
import {useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'

type Company = {key: string; name: string}

/** Shows a message, for a while or until the next one. `about` is whom it calls "esta empresa". */
export type TellStatus = (text: string, forMs?: number, about?: Company) => void

const nameCompany = (text: string, company?: Company) =>
  company ? text.replace('esta empresa', company.name) : text

export function useLabStatus(companyKey: string) {
  const [status, setStatus] = useState<{text: string; forMs?: number; about?: Company}>({text: ''})
  useEffect(() => {
    // Without a time the message stays until the next. Each tell makes a new object, so even a
    // repeated text starts its time afresh.
    if (!status.forMs) return
    const timer = setTimeout(() => setStatus({text: ''}), status.forMs)
    return () => clearTimeout(timer)
  }, [status])
  const tellUser = useTellUser()
  const isHere = useIsHere()
  const tell: TellStatus = (text, forMs, about) => {
    setStatus({text, forMs, about})
    if (!isHere()) tellUser.tell('Laboratorio canales', nameCompany(text, about))
  }

  const {text, about} = status
  return [about?.key === companyKey ? text : nameCompany(text, about), tell] as const
}
