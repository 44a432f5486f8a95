import {useEffect, useState} from 'react'

/** Shows a message, for a while or until the next one. */
export type TellStatus = (text: string, forMs?: number) => void

export function useLabStatus() {
  const [status, setStatus] = useState<{text: string; forMs?: number}>({text: ''})
  useEffect(() => {
    if (!status.forMs) return
    const timer = setTimeout(() => setStatus({text: ''}), status.forMs)
    return () => clearTimeout(timer)
  }, [status])
  const tell: TellStatus = (text, forMs) => setStatus({text, forMs})
  return [status.text, tell] as const
}
