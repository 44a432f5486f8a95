import {type ReactNode, Suspense, useEffect, useState} from 'react'
import {primeWebTvFocus} from '../platform/tvFocus'
import type {CompanyAccessBootstrap} from '../session/companyAccess'
import {resolveAccessScreen} from '../theme/accessScreens'
import {CompanyAccessScreen} from '../theme/CompanyAccessScreen'
import {useLook} from '../theme/lookContext'
import {splashPropsFromTheme} from '../theme/splashTheme'
import {lazyScreen} from '../ui/lazyScreen'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {AuthGateShell} from './AuthGateShell'
import {MinimalAccessLoader} from './MinimalAccessLoader'
import {resolveCompanyGate} from './resolveCompanyGate'
import {forgetKeptState} from './useKeptState'
import type {PendingLogin} from './useTvLogin'

type CompanyAccessGateProps = {
  previewMode?: boolean
  bootstrap: CompanyAccessBootstrap | null
  loading?: boolean
  error?: string
  companyKey: string
  themeReady?: boolean
  tvJwt?: string
  /** Why the last session was closed. */
  sessionMessage?: string
  onTvJwt: (token: string, remember: boolean) => void
  children?: ReactNode
}

const TvLoginForm = lazyScreen(async () => (await import('./accessForms')).TvLoginForm)
const TvScreenSelector = lazyScreen(async () => (await import('./accessForms')).TvScreenSelector)

export async function fetchAccessFormsAhead() {
  await TvLoginForm.fetchAhead()
  await TvScreenSelector.fetchAhead()
}

const NOT_FOUND =
  'No se encontró esta empresa en el servidor. Verifique el dominio o el token configurado en CapRover.'

/** Lets the viewer in to a company's home, or shows why not. */
export function CompanyAccessGate(props: CompanyAccessGateProps) {
  const {bootstrap, children} = props
  const {previewMode = false, themeReady = true, loading = false, error = '', tvJwt = ''} = props
  const {scaled} = useShell()
  const look = useLook()
  const isRemote = useTvRemote()
  const [pendingLogin, setPendingLogin] = useState<PendingLogin | null>(null)
  const gate = resolveCompanyGate({previewMode, themeReady, loading, error, bootstrap, tvJwt})
  // Who signs out finds the login, not the screens of the last one.
  if (tvJwt && pendingLogin) setPendingLogin(null)
  // Not before: an answer that comes while something else covers the login leaves what was typed for the next try.
  useEffect(() => {
    if (pendingLogin) forgetKeptState()
  }, [pendingLogin])

  // The login took the remote's focus with it.
  useEffect(() => {
    if (gate !== 'home' || !isRemote) return
    const timer = setTimeout(primeWebTvFocus, 250)
    return () => clearTimeout(timer)
  }, [gate, isRemote])

  if (gate === 'home') return children
  const loader = <MinimalAccessLoader splash={splashPropsFromTheme(look)} />
  if (gate === 'loader') return loader
  if (gate === 'notFound') {
    return <AuthGateShell title="Empresa no encontrada" message={bootstrap?.reason?.trim() || NOT_FOUND} />
  }
  if (gate === 'geofence') {
    const screen = resolveAccessScreen(look, 'geofence')
    return (
      <CompanyAccessScreen {...screen} message={bootstrap?.reason?.trim() || screen.message} scale={scaled} />
    )
  }
  const {companyKey, sessionMessage, onTvJwt} = props
  return (
    <Suspense fallback={loader}>
      {pendingLogin ? (
        <TvScreenSelector companyKey={companyKey} login={pendingLogin} onComplete={onTvJwt} />
      ) : (
        <TvLoginForm
          companyKey={companyKey}
          tokenKey={bootstrap?.companyKey?.trim() || companyKey}
          sessionMessage={sessionMessage}
          onSuccess={setPendingLogin}
        />
      )}
    </Suspense>
  )
}
