import {resolvePackagedAppId} from '../config/packagedApps'
import {resolveCompanyThemeShell} from '../config/themeShells'
import type {HomeTheme} from './homeTheme'
import {pickLogoUrl} from './pickLogoUrl'
import {asText, isRecord} from './readValue'
import {
  anyTruth,
  color,
  type FormOf,
  image,
  numberWithin,
  onUnlessFalse,
  readBlock,
  text,
  writeBlock,
} from './themeBlock'

const loginFields = {
  enabled: anyTruth,
  inheritColors: onUnlessFalse,
  useMainLogo: onUnlessFalse,
  logoUrl: image,
  logoHeight: numberWithin(40, 200, 88),
  appName: text(120),
  titleTv: text(200, 'Inicia sesión'),
  subtitleTv: text(500),
  titlePanel: text(200, 'Acceso al panel'),
  subtitlePanel: text(500, 'Gestione la personalización, listas y usuarios de su empresa.'),
  pageBgColor: color,
  cardBgColor: color,
  accentColor: color,
  buttonColor: color,
  titleColor: color,
  subtitleColor: color,
  labelColor: color,
  inputBgColor: color,
  inputBorderColor: color,
  usernameLabel: text(80, 'Usuario'),
  usernamePlaceholder: text(120, 'Usuario'),
  passwordLabel: text(80, 'Contraseña'),
  passwordPlaceholder: text(120, '••••••••'),
  submitLabelTv: text(80, 'Iniciar sesión'),
  submitLabelPanel: text(80, 'Entrar al panel'),
  showPlatformFooter: onUnlessFalse,
  showHelpButton: onUnlessFalse,
  helpButtonText: text(80, 'Ayuda'),
  helpModalTitle: text(200, '¿No tienes tus credenciales?'),
  helpModalText: text(
    1000,
    'Para obtener sus credenciales de acceso (usuario y contraseña), por favor comuníquese con su proveedor de servicio. Si su proveedor es quennor, contáctenos para soporte.',
  ),
}

export type LoginThemeForm = FormOf<typeof loginFields>

export function createDefaultLoginThemeForm(): LoginThemeForm {
  return readBlock(loginFields)
}

export function parseLoginThemeJson(value: unknown): LoginThemeForm {
  return readBlock(loginFields, value)
}

export function serializeLoginThemeJson(form: unknown): string {
  return JSON.stringify(writeBlock(loginFields, form))
}

type LoginThemeSource = Pick<HomeTheme, 'loginTheme' | 'loginThemeJson' | 'logoUrl' | 'companyKey'>

export function readLoginTheme(theme: LoginThemeSource | null | undefined): LoginThemeForm {
  return parseLoginThemeJson(isRecord(theme?.loginTheme) ? theme.loginTheme : theme?.loginThemeJson)
}

function pickLoginLogoUrlFromTheme(
  theme: LoginThemeSource | null | undefined,
  login: LoginThemeForm,
): string {
  const mainLogo = pickLogoUrl(theme?.logoUrl)
  if (!login.enabled) return mainLogo || login.logoUrl
  return login.logoUrl || (login.useMainLogo ? mainLogo : '')
}

/** The company's login logo, else the one packaged for the company or the app. */
export function resolveLoginLogoUrlForTheme(
  theme: LoginThemeSource | null | undefined,
  companyKey?: string | null,
): string {
  const key = asText(companyKey || theme?.companyKey).trim()
  return (
    pickLoginLogoUrlFromTheme(theme, readLoginTheme(theme)) ||
    resolveCompanyThemeShell(key).logoUrl ||
    resolveCompanyThemeShell(resolvePackagedAppId()).logoUrl ||
    ''
  )
}
