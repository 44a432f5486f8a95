import {useEffect} from 'react'
import {log} from '../../config/log'
import {reconcilePins} from './reconcilePins'

/** Each time that a company is chosen. What fails is done again with the next choice. */
export function usePinReconciliation(companyKey: string): void {
  const key = companyKey.trim()
  useEffect(() => {
    if (!key) return
    let isChosen = true
    reconcilePins(key, () => isChosen).catch(error => log.warn('reconcilePins', error))
    return () => {
      isChosen = false
    }
  }, [key])
}
