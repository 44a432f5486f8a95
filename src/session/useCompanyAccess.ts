import {useEffect, useEffectEvent, useState} from 'react'
import {companyKeyRefsEquivalent} from '../config/companyKeyRefsEquivalent'
import type {WebRoute} from '../theme/webStartState'
import {type CompanyAccessBootstrap, fetchCompanyAccessBootstrap} from './companyAccess'
import {readMessage} from './loadCompanyHome'
import {readTvClientJwtAsync} from './tvClientJwt'
import {useRetryWhile} from './useRetryWhile'

export type CompanyAccessInput = {
  route: WebRoute
  /** The company in use, whatever named it; empty without one. */
  companyKey: string
  routeCompanyKey: string
  resolvedCompanyKey: string
  setResolvedCompanyKey: (companyKey: string) => void
  accessPreviewMode: boolean
  setTvSessionJwt: (token: string) => void
}

type Access = {bootstrap: CompanyAccessBootstrap | null; isLoading: boolean; error: string}

const allowed = (companyKey: string, authType: string): Access => ({
  bootstrap: {companyKey, authType, ipAllowed: true, reason: null},
  isLoading: false,
  error: '',
})

/** How the company lets its viewers in, and the token that a former login left. */
export function useCompanyAccess(input: CompanyAccessInput): Access {
  const {route, companyKey, routeCompanyKey, accessPreviewMode, setResolvedCompanyKey, setTvSessionJwt} =
    input
  const [access, setAccess] = useState<Access>({bootstrap: null, isLoading: false, error: ''})
  const [attempt, setAttempt] = useState(0)
  const isOtherCompany = useEffectEvent(
    (serverKey: string) =>
      !companyKeyRefsEquivalent(serverKey, companyKey) &&
      !companyKeyRefsEquivalent(serverKey, input.resolvedCompanyKey),
  )

  useEffect(() => {
    if (route !== 'home') return setAccess({bootstrap: null, isLoading: false, error: ''})
    if (!companyKey || accessPreviewMode) {
      setResolvedCompanyKey(companyKey)
      setTvSessionJwt('')
      return setAccess(allowed(companyKey, companyKey ? 'USER_LOGIN' : 'OPEN'))
    }

    let isAbandoned = false
    const check = async () => {
      const bootstrap = await fetchCompanyAccessBootstrap(companyKey)
      if (isAbandoned) return
      const serverKey = bootstrap?.companyKey?.trim() || companyKey
      // The check starts again under that key.
      if (isOtherCompany(serverKey)) return setResolvedCompanyKey(serverKey)
      const {token} = await readTvClientJwtAsync(serverKey, [companyKey, routeCompanyKey])
      if (isAbandoned) return
      setTvSessionJwt(token)
      setAccess({bootstrap, isLoading: false, error: ''})
    }
    setAccess(now => ({...now, isLoading: true, error: ''}))
    check().catch(error => {
      if (isAbandoned) return
      setAccess({
        bootstrap: null,
        isLoading: false,
        error: readMessage(error) || 'No se pudo verificar el acceso',
      })
    })
    return () => {
      isAbandoned = true
    }
  }, [route, companyKey, routeCompanyKey, accessPreviewMode, attempt])

  const hasNoAnswer = route === 'home' && companyKey !== '' && !access.isLoading && !access.bootstrap
  useRetryWhile(hasNoAnswer, () => setAttempt(now => now + 1))
  return access
}
