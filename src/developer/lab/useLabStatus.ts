import {useEffect, useState} from 'react'

type Company = {key: string; name: string}

/** Shows a message, for a while or until the next one. `about` is whom it calls "esta empresa". */
export type TellStatus = (text: string, forMs?: number, about?: Company) => void

export function useLabStatus(companyKey: string) {
  const [status, setStatus] = useState<{text: string; forMs?: number; about?: Company}>({text: ''})
  useEffect(() => {
    if (!status.forMs) return
    const timer = setTimeout(() => setStatus({text: ''}), status.forMs)
    return () => clearTimeout(timer)
  }, [status])
  const tell: TellStatus = (text, forMs, about) => setStatus({text, forMs, about})

  const {text, about} = status
  const isAboutAnother = about && about.key !== companyKey
  return [isAboutAnother ? text.replace('esta empresa', about.name) : text, tell] as const
}
