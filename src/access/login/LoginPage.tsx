import {useState} from 'react'
import {useWindowDimensions} from 'react-native'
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
  const {width, height} = useWindowDimensions()
  const [usuario, setUsuario] = useState('')
  const [password, setPassword] = useState('')
  const [showPass, setShowPass] = useState(false)
  const [focused, setFocused] = useState<LoginFieldKey | null>(null)
  const [remoteLogoFailed, setRemoteLogoFailed] = useState(false)

  const user = usuario.trim()
  const canSubmit = user !== '' && password !== '' && !page.loading
  const Layout = shouldUseMobileLoginView(width, height) ? LoginMobileView : LoginTVView
  return (
    <Layout
      {...page}
      {...{usuario, setUsuario, password, setPassword, showPass, setShowPass, focused, setFocused}}
      {...{remoteLogoFailed, setRemoteLogoFailed, canSubmit}}
      onSubmit={() => {
        if (canSubmit) onSubmit(user, password)
      }}
    />
  )
}
