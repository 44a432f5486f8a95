import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {companyKeyRefsEquivalent} from '../config/companyKeyRefsEquivalent'
import {listenToForeground} from '../platform/appState'
import {readUptime} from '../platform/readUptime'
import {
  type CompanyAccessBootstrap,
  fetchCompanyAccessBootstrap,
  recallCompanyAccess,
  rememberCompanyAccess,
} from './companyAccess'
import {readMessage} from './loadCompanyHome'
import {fetchTvClientAccountProfile, forgetTvAccount} from './tvAccount'
import {gatherTvClientJwt, readTvClientJwtAsync} from './tvClientJwt'
import {CLOSED_CHECK_MS, LONG_SLEEP_MS, useRetryWhile} from './useRetryWhile'
import type {WebRoute} from './webRoute'

type CompanyAccessInput = {
  route: WebRoute
  /** The company in use, whatever named it; empty without one. */
  companyKey: string
  routeCompanyKey: string
  resolvedCompanyKey: string
  setResolvedCompanyKey: (companyKey: string) => void
  accessPreviewMode: boolean
  setTvSessionJwt: (token: string) => void
  onLetIn?: () => void
}

type Access = {bootstrap: CompanyAccessBootstrap | null; isLoading: boolean; error: string}

type Answer = Access & {companyKey: string}

type Checked = Access & {
  /** Until then the access is that of the last time: nobody is told of a subscriber who may be none any more. */
  isChecked: boolean
}

const isAbout = (answer: Answer, companyKey: string) =>
  answer.companyKey === companyKey && answer.bootstrap !== null

/** Who phones may be let in, and a company be registered, at any time. */
const isShutOut = ({bootstrap}: Pick<Answer, 'bootstrap'>) =>
  bootstrap?.authType === 'NOT_FOUND' || (bootstrap?.authType === 'IP_VALIDATION' && !bootstrap.ipAllowed)

const awaited: Access = {bootstrap: null, isLoading: true, error: ''}

/** How the company lets its viewers in, and, where they log in, the token that a former login left. */
export function useCompanyAccess(input: CompanyAccessInput): Checked {
  const {route, companyKey, routeCompanyKey, accessPreviewMode, setResolvedCompanyKey, setTvSessionJwt} =
    input
  const [answer, setAnswer] = useState<Answer>(() => {
    const known = companyKey ? recallCompanyAccess(companyKey) : null
    // Nobody signs in there: the home is the first picture.
    if (known?.authType !== 'OPEN') return {...awaited, companyKey: ''}
    return {companyKey, bootstrap: known, isLoading: false, error: ''}
  })
  const [isUnanswered, setIsUnanswered] = useState(false)
  const [checkedKey, setCheckedKey] = useState(answer.companyKey)
  const isChecked = checkedKey === companyKey
  const [attempt, setAttempt] = useState(0)
  const askedAt = useRef(0)

  const isSettled = useEffectEvent(() => isAbout(answer, companyKey))
  const isNews = useEffectEvent(
    (bootstrap: CompanyAccessBootstrap) => JSON.stringify(bootstrap) !== JSON.stringify(answer.bootstrap),
  )
  const tellIfLetIn = useEffectEvent((bootstrap: CompanyAccessBootstrap) => {
    if (isAbout(answer, companyKey) && isShutOut(answer) && !isShutOut({bootstrap})) input.onLetIn?.()
  })
  const isOtherCompany = useEffectEvent(
    (serverKey: string) =>
      !companyKeyRefsEquivalent(serverKey, companyKey) &&
      !companyKeyRefsEquivalent(serverKey, input.resolvedCompanyKey),
  )

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks again; callers make their setters anew at each drawing
  useEffect(() => {
    setIsUnanswered(false)
    if (route !== 'home') return
    if (!companyKey || accessPreviewMode) {
      setResolvedCompanyKey(companyKey)
      return setTvSessionJwt('')
    }

    askedAt.current = readUptime()
    let isAbandoned = false
    // Where nobody logs in, whoever did before stays unnamed: the token rests until the company asks for it again.
    const findToken = async (bootstrap: CompanyAccessBootstrap) => {
      if (bootstrap.authType !== 'USER_LOGIN') return ''
      const names = [companyKey, routeCompanyKey]
      void gatherTvClientJwt(bootstrap.companyKey, names)
      return findGoodToken(bootstrap.companyKey, names)
    }
    const settle = (bootstrap: CompanyAccessBootstrap, token: string) => {
      if (isAbandoned) return
      setTvSessionJwt(token)
      tellIfLetIn(bootstrap)
      setAnswer({companyKey, bootstrap, isLoading: false, error: ''})
    }
    const check = async () => {
      const known = recallCompanyAccess(companyKey)
      const knownToken = known && !isSettled() ? await findToken(known).catch(() => null) : null
      if (known && knownToken !== null) settle(known, knownToken)
      const bootstrap = await fetchCompanyAccessBootstrap(companyKey)
      if (isAbandoned) return
      if (!bootstrap) throw new Error()
      const serverKey = bootstrap.companyKey?.trim()
      // The check starts again under that key.
      if (serverKey && isOtherCompany(serverKey)) return setResolvedCompanyKey(serverKey)
      rememberCompanyAccess(companyKey, bootstrap)
      if (!isSettled() || isNews(bootstrap)) {
        settle(bootstrap, await findToken(bootstrap).catch(() => knownToken ?? ''))
      }
      if (!isAbandoned) setCheckedKey(companyKey)
    }
    check().catch(failure => {
      if (isAbandoned) return
      setIsUnanswered(true)
      setCheckedKey(companyKey)
      const error = readMessage(failure) || 'No se pudo verificar el acceso'
      const failed = {companyKey, bootstrap: null, isLoading: false, error}
      setAnswer(now => (isAbout(now, companyKey) ? now : failed))
    })
    return () => {
      isAbandoned = true
    }
  }, [route, companyKey, routeCompanyKey, accessPreviewMode, attempt])

  const askAgain = () => setAttempt(now => now + 1)
  useRetryWhile(isUnanswered, askAgain)
  useRetryWhile(isAbout(answer, companyKey) && isShutOut(answer), askAgain, CLOSED_CHECK_MS)
  // A box that only sleeps never starts anew.
  useEffect(
    () =>
      listenToForeground(isForeground => {
        const hasSlept = isForeground && readUptime() - askedAt.current > LONG_SLEEP_MS
        if (hasSlept) setAttempt(now => now + 1)
      }),
    [],
  )

  if (route !== 'home') return {...awaited, isLoading: false, isChecked}
  if (!companyKey || accessPreviewMode) {
    const authType = companyKey ? 'USER_LOGIN' : 'OPEN'
    const bootstrap = {companyKey, authType, ipAllowed: true, reason: null}
    return {bootstrap, isLoading: false, error: '', isChecked}
  }
  // What was found out about another company says nothing about this one.
  return {...(answer.companyKey === companyKey ? answer : awaited), isChecked}
}

/** The device's clock may be wrong: whether a session that seems over is so the server tells, or it fails. */
async function findGoodToken(companyKey: string, names: string[]): Promise<string> {
  const {token} = await readTvClientJwtAsync(companyKey, names)
  if (token) return token
  const readAny = async () => (await readTvClientJwtAsync(companyKey, names, {isOldToo: true})).token
  const old = await readAny()
  if (!old) return ''
  // Its user may be signing in right now: what is known of them says nothing about this session.
  forgetTvAccount(companyKey, old)
  const asked = fetchTvClientAccountProfile(companyKey, old)
  await asked.catch(() => {})
  // Whoever has signed in while the server was silent stays so.
  const newest = await readAny()
  return newest !== old || (await asked) ? newest : ''
}
