import {resolveAuthLoginConfig} from '../theme/authLoginConfig'
import {useLook} from '../theme/lookContext'
import {useI18n} from '../ui/LanguageProvider'
import {LoginPage} from './login/LoginPage'
import {type PendingLogin, useTvLogin} from './useTvLogin'

type TvLoginFormProps = {
  companyKey: string
  tokenKey: string
  sessionMessage?: string
  onSuccess: (login: PendingLogin) => void
}

/** A subscriber's way in to a company that asks for a login. */
export function TvLoginForm({companyKey, tokenKey, sessionMessage = '', onSuccess}: TvLoginFormProps) {
  const {t} = useI18n()
  const homeTheme = useLook()
  const {submit, ...login} = useTvLogin({companyKey, tokenKey, sessionMessage, onSuccess})
  const config = resolveAuthLoginConfig(homeTheme, 'tv', {
    suppressPlatformDefaults: companyKey !== '',
    companyKey,
  })
  const look = {
    ...config,
    title: config.title || t('tv.auth.title'),
    usernameLabel: t('tv.auth.username'),
    usernamePlaceholder: '',
    passwordLabel: config.passwordLabel || t('tv.auth.password'),
    passwordPlaceholder: config.passwordPlaceholder || t('tv.auth.passwordPlaceholder'),
    submitLabel: config.submitLabel || t('tv.auth.submit'),
    rememberSessionLabel: t('tv.auth.rememberSession'),
    companyKey,
    homeTheme,
  }
  return <LoginPage look={look} onSubmit={submit} {...login} />
}
