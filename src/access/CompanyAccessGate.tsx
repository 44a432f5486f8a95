import type {ReactNode} from 'react'
import type {CompanyAccessBootstrap} from '../session/companyAccess'
import {resolveAccessScreen} from '../theme/accessScreens'
import {CompanyAccessScreen} from '../theme/CompanyAccessScreen'
import type {HomeTheme} from '../theme/homeTheme'
import {splashPropsFromTheme} from '../theme/splashTheme'
import {useShellLayout} from '../ui/useShellLayout'
import {AuthGateShell} from './AuthGateShell'
import {MinimalAccessLoader} from './MinimalAccessLoader'
import {resolveCompanyGate} from './resolveCompanyGate'

type CompanyAccessGateProps = {
  previewMode?: boolean
  bootstrap: CompanyAccessBootstrap | null
  loading?: boolean
  error?: string
  themeReady?: boolean
  homeTheme: HomeTheme
  tvJwt?: string
  /** Why the last session was closed. */
  sessionMessage?: string
  onTvJwt: (token: string, remember?: boolean) => void
  children?: ReactNode
}

const NOT_FOUND =
  'No se encontró esta empresa en el servidor. Verifique el dominio o el token configurado en CapRover.'

const NO_LOGIN =
  'Este servicio es solo para sus suscriptores. Esta versión de la aplicación aún no permite iniciar sesión.'

/** Lets the viewer in to a company's home, or shows why not. */
export function CompanyAccessGate(props: CompanyAccessGateProps) {
  const {bootstrap, homeTheme, children} = props
  const {previewMode = false, themeReady = true, loading = false, error = '', tvJwt = ''} = props
  const {scaled} = useShellLayout()
  const gate = resolveCompanyGate({previewMode, themeReady, loading, error, bootstrap, tvJwt})

  if (gate === 'home') return children
  if (gate === 'loader') return <MinimalAccessLoader splash={splashPropsFromTheme(homeTheme)} />
  if (gate === 'notFound') {
    return (
      <AuthGateShell
        kind="not_found"
        title="Empresa no encontrada"
        message={bootstrap?.reason?.trim() || NOT_FOUND}
      />
    )
  }
  if (gate === 'geofence') {
    const screen = resolveAccessScreen(homeTheme, 'geofence')
    return (
      <CompanyAccessScreen {...screen} message={bootstrap?.reason?.trim() || screen.message} scale={scaled} />
    )
  }
  return <AuthGateShell title="Acceso con usuario" message={props.sessionMessage || NO_LOGIN} />
}
