/*
 * Works out what a login screen shows from a company's theme, in a `tv` and a `panel` mode.
 * `resolveAuthLoginConfig` chooses the texts and the logo address and leaves the colours to
 * `resolveLoginPalette`, where each one goes through a chain of own colour, inherited colour and
 * platform default. A company's own login drops the platform link of that chain, so some of its
 * colours may be empty. The image source is resolved by a separate call, which a view can repeat
 * once its logo has failed to load.
 */
import {APP_BRAND_NAME} from '../config/brand'
import {MOVIE_PAGE_BACKGROUND} from '../config/brandColors'
import {resolveAppLogoSource} from '../config/packagedLogos'
import type {HomeTheme} from './homeTheme'
import {createDefaultLoginThemeForm, readLoginTheme, resolveLoginLogoUrlForTheme} from './loginTheme'
import {asText, cutText} from './readValue'
import {readHexRgb, toColor} from './toColor'

/** The colours that a company can't change. */
const fixedColors = {
  tv: {
    cardBorder: 'rgba(39, 65, 99, 0.95)',
    inputFocusedBg: 'rgba(15, 23, 42, 0.98)',
    inputText: '#F8FAFC',
    inputIcon: '#64748B',
    placeholder: '#64748B',
    errorBoxBg: 'rgba(127, 29, 29, 0.35)',
    errorBoxBorder: 'rgba(248, 113, 113, 0.45)',
    errorIcon: '#FCA5A5',
    errorText: '#FECACA',
    submitText: '#FFFFFF',
    footerMuted: '#64748B',
  },
  panel: {
    cardBorder: '#E2E8F0',
    inputFocusedBg: '#FFFFFF',
    inputText: '#0F172A',
    inputIcon: '#94A3B8',
    placeholder: '#94A3B8',
    errorBoxBg: '#FEF2F2',
    errorBoxBorder: '#FECACA',
    errorIcon: '#DC2626',
    errorText: '#B91C1C',
    submitText: '#FFFFFF',
    footerMuted: '#64748B',
  },
}

/**
 * The fixed names are taken from the `tv` set, so a colour added there has to be added to `panel`
 * too, or the palette of that mode is incomplete. A value may be an empty string when platform
 * defaults are suppressed.
 */
type AuthLoginPalette = Record<
  | keyof typeof fixedColors.tv
  | 'pageBg'
  | 'glow'
  | 'cardBg'
  | 'accent'
  | 'loginBoxColor'
  | 'brandPillText'
  | 'brandPillBg'
  | 'title'
  | 'subtitle'
  | 'label'
  | 'inputBg'
  | 'inputBorder'
  | 'inputFocusedBorder'
  | 'submitBtn',
  string
>

export type AuthLoginConfig = {
  appName: string
  title: string
  subtitle: string
  usernameLabel: string
  usernamePlaceholder: string
  passwordLabel: string
  passwordPlaceholder: string
  submitLabel: string
  logoUrl: string | null
  logoHeight: number
  showPlatformFooter: boolean
  showHelpButton: boolean
  helpButtonText: string
  helpModalTitle: string
  helpModalText: string
  palette: AuthLoginPalette
}

type AuthLoginMode = 'tv' | 'panel'

type AuthLoginOptions = {
  /** For a company's own login: it shows none of the platform's colours, names and footers. */
  suppressPlatformDefaults?: boolean
  /** Whose packaged logo to fall back on. */
  companyKey?: string | null
}

export function resolveAuthLoginConfig(
  theme: HomeTheme | null | undefined,
  mode: AuthLoginMode = 'tv',
  {suppressPlatformDefaults = false, companyKey}: AuthLoginOptions = {},
): AuthLoginConfig {
  const isPanel = mode === 'panel'
  const login = readLoginTheme(theme)
  // A block that isn't enabled loses its labels, button texts and help texts to the defaults.
  // Titles, subtitles and the logo height are read from `login` below and so still count.
  const texts = login.enabled ? login : createDefaultLoginThemeForm()
  const brandName = suppressPlatformDefaults ? '' : APP_BRAND_NAME
  // The name is the first one that isn't empty: the enabled block's, the theme's cut to 120
  // characters, then the brand, which is empty for a company's own login. The footer follows the
  // block if that is enabled, otherwise it shows unless defaults are suppressed.
  return {
    appName: (login.enabled && login.appName) || cutText(theme?.appName, 120) || brandName,
    title: isPanel ? login.titlePanel : login.titleTv,
    subtitle: isPanel ? login.subtitlePanel : login.subtitleTv,
    ...(isPanel ? resolvePanelUserField(login) : {usernameLabel: 'Usuario', usernamePlaceholder: ''}),
    passwordLabel: texts.passwordLabel,
    passwordPlaceholder: texts.passwordPlaceholder,
    submitLabel: isPanel ? texts.submitLabelPanel : texts.submitLabelTv,
    logoUrl: resolveLoginLogoUrlForTheme(theme, companyKey) || null,
    logoHeight: login.logoHeight,
    showPlatformFooter: login.enabled ? login.showPlatformFooter : !suppressPlatformDefaults,
    showHelpButton: texts.showHelpButton,
    helpButtonText: texts.helpButtonText,
    helpModalTitle: texts.helpModalTitle,
    helpModalText: texts.helpModalText,
    palette: resolveLoginPalette(theme, isPanel ? 'panel' : 'tv', suppressPlatformDefaults),
  }
}

/**
 * The panel alone takes its user field from the block; the `tv` mode has a fixed label and an
 * empty placeholder.
 */
function resolvePanelUserField(login: {
  enabled: boolean
  usernameLabel: string
  usernamePlaceholder: string
}) {
  return login.enabled
    ? {usernameLabel: login.usernameLabel, usernamePlaceholder: login.usernamePlaceholder}
    : {usernameLabel: 'Usuario del panel', usernamePlaceholder: 'usuario_empresa'}
}

function resolveLoginPalette(
  theme: HomeTheme | null | undefined,
  mode: AuthLoginMode,
  suppressPlatformDefaults: boolean,
): AuthLoginPalette {
  const isTv = mode === 'tv'
  const login = readLoginTheme(theme)
  // Null unless the block is enabled and doesn't inherit. Each `own?.` below is then undefined,
  // and the chain moves on to the theme.
  const own = login.enabled && !login.inheritColors ? login : null
  // The first readable colour wins, so an own `mi color` over a theme's `#ff0000` gives the red.
  // The argument's place matters: a constant passed as `inherited`, such as the panel's `#F1F5F9`,
  // stays when defaults are suppressed, while one passed as `platformColor` becomes empty.
  const pick = (ownColor: unknown, inherited: unknown, platformColor: string) =>
    readLoginColor(ownColor) || readLoginColor(inherited) || (suppressPlatformDefaults ? '' : platformColor)

  // Settled before the others because the glow, the pill background, the focused border and the
  // panel's pill text are made from it.
  const accent = pick(own?.accentColor, theme?.primaryColor, isTv ? '#000000' : '#5c3564')
  // The last colour of `loginBoxColor` stands outside `pick`, so the box keeps a background even
  // when defaults are suppressed. `subtitle`, `inputBg` and `inputBorder` have nothing to inherit
  // and pass an empty text in that place.
  return {
    ...fixedColors[mode],
    pageBg: isTv
      ? pick(own?.pageBgColor, theme?.secondaryColor, MOVIE_PAGE_BACKGROUND)
      : pick(own?.pageBgColor, '#F1F5F9', ''),
    glow: hexToRgba(accent, isTv ? 0.18 : 0.08),
    cardBg: isTv
      ? pick(own?.cardBgColor, theme?.backgroundColor, 'rgba(8, 18, 36, 0.94)')
      : pick(own?.cardBgColor, '#FFFFFF', ''),
    accent,
    loginBoxColor: pick(own?.cardBgColor, theme?.primaryColor, '') || (isTv ? '#121212' : '#FFFFFF'),
    brandPillText: isTv ? '#93C5FD' : accent,
    brandPillBg: hexToRgba(accent, isTv ? 0.2 : 0.1),
    title: isTv ? pick(own?.titleColor, theme?.textColor, '#F1F5F9') : pick(own?.titleColor, '#0F172A', ''),
    subtitle: pick(own?.subtitleColor, '', isTv ? '#94A3B8' : '#64748B'),
    label: isTv ? pick(own?.labelColor, theme?.textColor, '#CBD5E1') : pick(own?.labelColor, '#334155', ''),
    inputBg: pick(own?.inputBgColor, '', isTv ? 'rgba(15, 23, 42, 0.85)' : '#F8FAFC'),
    inputBorder: pick(own?.inputBorderColor, '', isTv ? 'rgba(51, 65, 85, 0.9)' : '#CBD5E1'),
    inputFocusedBorder: accent,
    // With colours of its own a login never mixes in the theme's primary colour here.
    submitBtn: pick(
      own?.buttonColor,
      own ? own.accentColor : theme?.primaryColor,
      isTv ? '#4f5d73' : '#0F766E',
    ),
  }
}

/**
 * The text is cut to 32 characters before it is read, which leaves room for a form like `rgba(127,
 * 29, 29, 0.35)` with its 23. An unreadable value comes back empty, and the `||` chain in `pick`
 * depends on that.
 */
function readLoginColor(value: unknown): string {
  return toColor(cutText(value, 32))
}

/** Blue for everything but three or six digits. */
function hexToRgba(color: string, alpha: number): string {
  // The pattern checks the length and `readHexRgb` the digits. `#123456` at 0.18 becomes `rgba(18,
  // 52, 86, 0.18)`, while an empty accent, a colour name or an `rgba()` text takes the fallback
  // numbers.
  const rgb = /^#(?:.{3}|.{6})$/.test(color) ? readHexRgb(color) : undefined
  return `rgba(${(rgb ?? [11, 121, 208]).join(', ')}, ${alpha})`
}

type LoginLogoRequest = {
  logoUrl?: string | null
  companyKey?: string | null
  homeTheme?: HomeTheme | null
  /** Raised by a view whose logo didn't load: from then on it draws the packaged one. */
  remoteLogoFailed?: boolean
}

/**
 * Can be called without an argument; with no address from anywhere it gives the packaged logo.
 */
export function resolveLoginLogoImageSource({
  logoUrl,
  companyKey,
  homeTheme,
  remoteLogoFailed,
}: LoginLogoRequest = {}) {
  // The theme is asked only when the given address is missing or blank. A failed load overrules
  // both addresses, so the flag has to stay raised for as long as that logo is shown.
  const uri = asText(logoUrl).trim() || resolveLoginLogoUrlForTheme(homeTheme, companyKey)
  return uri && !remoteLogoFailed ? {uri} : resolveAppLogoSource()
}
