/*
 * Owns the state of the login form and hands it to one of two layouts, chosen by the window's
 * size. Since the state sits above the layouts, turning the device swaps the view without losing
 * text or focus. A layout's submit carries no arguments; this component adds the name and password
 * and passes them on.
 */
import {useState} from 'react'
import {useWindowDimensions} from 'react-native'
import {resolveLoginLogoImageSource} from '../../theme/authLoginConfig'
import {useKeptState} from '../useKeptState'
import {LoginMobileView} from './LoginMobileView'
import {LoginTVView} from './LoginTVView'
import type {LoginFieldKey, LoginLayoutProps, LoginLook} from './loginLayout.types'
import {shouldUseMobileLoginView} from './shouldUseMobileLoginView'

type LoginPageProps = Pick<
  LoginLayoutProps,
  'loading' | 'error' | 'rememberSession' | 'onRememberSessionChange'
> & {
  look: LoginLook
  onSubmit: (usuario: string, password: string) => void
}

/** Keeps what is typed, whichever of the two layouts fits the window. */
export function LoginPage({onSubmit, ...page}: LoginPageProps) {
  const {companyKey} = page.look
  // The company's key is part of each kept entry's name, so what was typed for one company doesn't
  // turn up in another's login.
  const [usuario, setUsuario] = useKeptState(`${companyKey}:usuario`, '')
  const [password, setPassword] = useKeptState(`${companyKey}:password`, '')
  const [focused, setFocused] = useKeptState<LoginFieldKey | null>(`${companyKey}:focused`, null)
  const [showPass, setShowPass] = useState(false)
  // Resolved without the failure flag that LoginLogo adds, so this stays the address first tried
  // and still matches failedLogo after a failure.
  const logo = resolveLoginLogoImageSource(page.look)
  const logoUrl = typeof logo === 'number' ? '' : logo.uri
  // Holds the address that failed, not a yes or no: a look with another logo no longer matches,
  // and the new one gets its try.
  const [failedLogo, setFailedLogo] = useState<string | null>(null)

  // Only the name is trimmed: " ana " is sent as "ana", while spaces in a password count as typed.
  const user = usuario.trim()
  const canSubmit = user !== '' && password !== ''
  const {width, height} = useWindowWithoutKeyboard()
  const Layout = shouldUseMobileLoginView(width, height) ? LoginMobileView : LoginTVView
  return (
    <Layout
      {...page}
      {...{usuario, setUsuario, password, setPassword, showPass, setShowPass, focused, setFocused}}
      canSubmit={canSubmit}
      remoteLogoFailed={logoUrl === failedLogo}
      setRemoteLogoFailed={hasFailed => setFailedLogo(hasFailed ? logoUrl : null)}
      onSubmit={() => {
        if (canSubmit) onSubmit(user, password)
      }}
    />
  )
}

/** A tablet's keyboard makes its browser's window lower. A layout that gave way to that would take the field along. */
function useWindowWithoutKeyboard() {
  const now = useWindowDimensions()
  const [window, setWindow] = useState(now)
  // Setting state while rendering makes React render again at once, before anything is shown. With
  // the width unchanged the height can only grow: 1024 by 768 stays so when a keyboard leaves 400,
  // but a turn to 768 by 1024 is taken over.
  if (now.width !== window.width || now.height > window.height) setWindow(now)
  return window
}
