import {useEffect, useEffectEvent, useState} from 'react'
import {listenToPageReturn} from '../platform/appState'
import {reloadPage} from '../platform/pageAddress'
import {logoutTvScreenSession, type TvHeartbeatResult} from './screenSession'
import {signInForAlerts} from './tellViewer'
import {forgetTvAccount} from './tvAccount'
import {
  clearTvClientJwt,
  forgetClosedTvClientJwt,
  parseTvClientJwtSub,
  readTvClientJwtAsync,
  writeTvClientJwt,
} from './tvClientJwt'
import {getOrCreateTvDeviceId} from './tvDevice'
import {useCompanyAccess} from './useCompanyAccess'
import {useLauncherSummary} from './useLauncherSummary'
import {nameViewer} from './viewerRecord'
import type {WebRoute} from './webRoute'

export type TvSessionInput = {
  route: WebRoute
  /** The company in use, whatever named it; empty without one. */
  companyKey: string
  routeCompanyKey: string
  resolvedCompanyKey: string
  setResolvedCompanyKey: (companyKey: string) => void
  accessPreviewMode: boolean
  homeSection: string
  /** Whom the company has kept out so far may come in. */
  onLetIn?: () => void
}

const SESSION_CLOSED = 'Tu sesión fue cerrada. Vuelve a iniciar sesión.'
const SCREEN_LIMIT =
  'Límite de pantallas alcanzado. Cierre otra sesión o pida más pantallas al administrador.'

/** The viewer's place on the account: access, token and the launcher's summary. */
export function useTvSession(input: TvSessionInput) {
  const {route, companyKey, routeCompanyKey, accessPreviewMode, homeSection} = input
  const [tvSessionJwt, setTvSessionJwt] = useState('')
  const [tvDeviceId, setTvDeviceId] = useState('')
  const [screenLimitMessage, setScreenLimitMessage] = useState('')
  const access = useCompanyAccess({...input, setTvSessionJwt})

  useEffect(() => {
    void getOrCreateTvDeviceId().then(setTvDeviceId)
  }, [])

  useEffect(() => signInForAlerts(tvSessionJwt), [tvSessionJwt])

  const {bootstrap} = access
  const serverKey = bootstrap?.companyKey?.trim()
  /** A company may be opened by several of its names: the token lies under the server's. */
  const tokenKey = serverKey || input.resolvedCompanyKey.trim() || companyKey
  const otherKeys = [companyKey, routeCompanyKey]
  const isUserLogin = bootstrap?.authType === 'USER_LOGIN'
  const isLetIn =
    route === 'home' &&
    companyKey !== '' &&
    !accessPreviewMode &&
    !access.isLoading &&
    !access.error &&
    Boolean(bootstrap?.authType) &&
    (!isUserLogin || (tvSessionJwt !== '' && access.isChecked))
  const isIpRefused = bootstrap?.authType === 'IP_VALIDATION' && bootstrap.ipAllowed !== true

  // By the way back the page comes as it was left, whoever has signed in or out in its tab since.
  const onPageReturn = useEffectEvent(async () => {
    if (!isUserLogin) return
    const {token} = await readTvClientJwtAsync(tokenKey, otherKeys)
    if (token !== tvSessionJwt) reloadPage()
  })
  useEffect(() => listenToPageReturn(() => void onPageReturn()), [])

  const leaveAccount = () => {
    forgetTvAccount(companyKey, tvSessionJwt)
    setTvSessionJwt('')
  }

  const onHeartbeatAnswer = (answer: TvHeartbeatResult) => {
    const message = answer.message?.trim() ?? ''
    if (answer.revoked === true) {
      setScreenLimitMessage(message || SESSION_CLOSED)
      void forgetClosedTvClientJwt(tvSessionJwt, tokenKey, otherKeys)
      leaveAccount()
    } else if (answer.ok) {
      setScreenLimitMessage('')
    } else if (
      answer.screenLimitReached === true ||
      (isUserLogin && tvSessionJwt && /l[ií]mite|pantalla|sesion/i.test(message))
    ) {
      setScreenLimitMessage(message || SCREEN_LIMIT)
    }
  }

  const launcherSummary = useLauncherSummary({
    isActive: isLetIn,
    companyKey,
    tvJwt: tvSessionJwt,
    homeSection,
  })

  return {
    companyAccessBootstrap: access.bootstrap,
    companyAccessLoading: access.isLoading,
    companyAccessError: access.error,
    tvSessionJwt,
    tvDeviceId,
    launcherSummary,
    /** About the screen limit, or about the session that was closed: then the login shows it. */
    screenLimitMessage,
    /** The login name. */
    tvUserLabel: parseTvClientJwtSub(tvSessionJwt),
    /** Whose watch history this is; empty until that is known. */
    viewer: nameViewer(serverKey ?? '', tvSessionJwt),
    /** For `useScreenHeartbeat`, which also tells what plays. */
    heartbeat: {
      isActive: isLetIn && !isIpRefused,
      isUserLogin: isUserLogin && tvSessionJwt !== '',
      companyKey,
      tvJwt: tvSessionJwt,
      onAnswer: onHeartbeatAnswer,
    },
    canLogOut: !accessPreviewMode && isUserLogin && tvSessionJwt !== '',

    /** The access gate hands over the token of a login. */
    onTvJwt: (token: string, remember?: boolean) => {
      forgetTvAccount(companyKey, token)
      setScreenLimitMessage('')
      setTvSessionJwt(token)
      void writeTvClientJwt(tokenKey, token, {remember: remember === true})
    },
    logOut: async () => {
      // At once: who switches the device off before the backend answers has left the account too.
      void clearTvClientJwt(tokenKey, otherKeys)
      if (tokenKey && tvDeviceId && tvSessionJwt) {
        // Whoever leaves doesn't wait long for a backend that is away.
        const session = {companyKey: tokenKey, deviceId: tvDeviceId, tvJwt: tvSessionJwt, timeoutMs: 5000}
        await logoutTvScreenSession(session).catch(() => false)
      }
      leaveAccount()
      setScreenLimitMessage('')
    },
  }
}
