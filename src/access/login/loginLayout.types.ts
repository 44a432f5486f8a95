import type {AuthLoginConfig} from '../../theme/authLoginConfig'
import type {HomeLook} from '../../theme/lookContext'

export type LoginFieldKey = 'user' | 'pass'

/** How the login of a company reads and looks. */
export type LoginLook = AuthLoginConfig & {
  companyKey: string
  homeTheme: HomeLook
  rememberSessionLabel: string
}

/** What either layout draws. The page keeps it all, so a window that is turned loses nothing that was typed. */
export type LoginLayoutProps = {
  look: LoginLook
  loading: boolean
  error: string
  /** Both fields are filled in. It stays so while the login runs. */
  canSubmit: boolean
  onSubmit: () => void
  rememberSession: boolean
  onRememberSessionChange: (isRemembered: boolean) => void
  usuario: string
  setUsuario: (text: string) => void
  password: string
  setPassword: (text: string) => void
  showPass: boolean
  setShowPass: (isShown: boolean) => void
  focused: LoginFieldKey | null
  setFocused: (key: LoginFieldKey | null) => void
  remoteLogoFailed: boolean
  setRemoteLogoFailed: (hasFailed: boolean) => void
}
