/*
 * Turns a kind of login page and an optional custom palette into the colours that the form and its
 * help dialog draw with, and works out the size of the logo. Each kind brings a full default
 * palette plus values that no palette holds, such as the page gradient. Both resolvers are pure,
 * so the same input gives the same look.
 */
import {MOVIE_PAGE_BACKGROUND} from '../../config/brandColors'
import type {AuthLoginConfig} from '../../theme/authLoginConfig'

export type LoginPalette = AuthLoginConfig['palette']

export const DEFAULT_TV_LOGIN_PALETTE: LoginPalette = {
  pageBg: MOVIE_PAGE_BACKGROUND,
  glow: 'rgba(59, 130, 246, 0.22)',
  cardBg: 'rgba(8, 18, 36, 0.96)',
  cardBorder: 'rgba(51, 65, 85, 0.85)',
  accent: '#000000',
  loginBoxColor: '',
  brandPillText: '#E2E8F0',
  brandPillBg: 'rgba(255, 255, 255, 0.12)',
  title: '#F8FAFC',
  subtitle: '#94A3B8',
  label: '#CBD5E1',
  inputBg: 'rgba(15, 23, 42, 0.88)',
  inputBorder: 'rgba(71, 85, 105, 0.75)',
  inputFocusedBorder: '#FFFFFF',
  inputFocusedBg: 'rgba(15, 23, 42, 0.98)',
  inputText: '#F8FAFC',
  inputIcon: '#64748B',
  placeholder: '#64748B',
  errorBoxBg: 'rgba(127, 29, 29, 0.38)',
  errorBoxBorder: 'rgba(248, 113, 113, 0.5)',
  errorIcon: '#FCA5A5',
  errorText: '#FECACA',
  submitBtn: '#4f5d73',
  submitText: '#FFFFFF',
  footerMuted: '#64748B',
}

export const DEFAULT_PANEL_LOGIN_PALETTE: LoginPalette = {
  pageBg: '#F1F5F9',
  glow: 'rgba(92, 53, 100, 0.12)',
  cardBg: '#FFFFFF',
  cardBorder: '#E2E8F0',
  accent: '#5c3564',
  loginBoxColor: '',
  brandPillText: '#5c3564',
  brandPillBg: 'rgba(92, 53, 100, 0.1)',
  title: '#0F172A',
  subtitle: '#64748B',
  label: '#334155',
  inputBg: '#F8FAFC',
  inputBorder: '#CBD5E1',
  inputFocusedBorder: '#5c3564',
  inputFocusedBg: '#FFFFFF',
  inputText: '#0F172A',
  inputIcon: '#94A3B8',
  placeholder: '#94A3B8',
  errorBoxBg: '#FEF2F2',
  errorBoxBorder: '#FECACA',
  errorIcon: '#DC2626',
  errorText: '#B91C1C',
  submitBtn: '#64748b',
  submitText: '#FFFFFF',
  footerMuted: '#64748B',
}

/** What the form draws apart from the palette, and where a company's palette leaves a key empty. */
export type LoginLook = {
  palette: LoginPalette
  /**
   * Read this rather than palette.accent, which stays empty when a custom palette leaves it so.
   */
  accent: string
  pageGradient: string
  accentEnd: string
  divider: string
  logoFace: string
  /**
   * Depends on whether a custom palette was given at all, not on what it contains.
   */
  cardShadow: string
  disabledSubmit: string
  help: {
    button: string
    icon: string
    title: string
    text: string
    face: string
    border: string
    close: string
    closeText: string
  }
}

/**
 * The accent and most help entries are fallbacks for empty palette keys; the gradient, divider,
 * logo face, disabled button and help border are used as they stand, whatever the palette says.
 */
const kinds = {
  tv: {
    palette: DEFAULT_TV_LOGIN_PALETTE,
    accent: '#000000',
    pageGradient: 'linear-gradient(150deg, #020617, #0c1929, #061018)',
    accentEnd: '#1d4ed8',
    divider: 'rgba(51,65,85,0.6)',
    logoFace: 'rgba(255,255,255,0.05)',
    ownShadow: '0px 14px 32px rgba(0, 0, 0, 0.42)',
    shadow: '0px 14px 32px rgba(0, 0, 0, 0.45)',
    disabledSubmit: '#334155',
    helpButton: '#3b82f6',
    helpIcon: '#93C5FD',
    helpTitle: '#F1F5F9',
    helpText: '#94A3B8',
    helpFace: 'rgba(8, 18, 36, 0.96)',
    helpBorder: 'rgba(39, 65, 99, 0.95)',
  },
  panel: {
    palette: DEFAULT_PANEL_LOGIN_PALETTE,
    accent: '#5c3564',
    pageGradient: 'linear-gradient(150deg, #f8fafc, #eef2f7, #f1f5f9)',
    accentEnd: '#0d9488',
    divider: '#e2e8f0',
    logoFace: 'rgba(15, 23, 42, 0.03)',
    ownShadow: '0px 10px 24px rgba(0, 0, 0, 0.12)',
    shadow: '0px 10px 24px rgba(15, 23, 42, 0.1)',
    disabledSubmit: '#cbd5e1',
    helpButton: '#5c3564',
    helpIcon: '#5c3564',
    helpTitle: '#0F172A',
    helpText: '#64748B',
    helpFace: '#FFFFFF',
    helpBorder: '#E2E8F0',
  },
}

export function resolveLoginLook(kind: keyof typeof kinds, customPalette?: LoginPalette | null): LoginLook {
  const look = kinds[kind]
  // A custom palette replaces the default as a whole and is not merged with it. Its empty keys
  // stay empty in the returned palette; only the accent and the help colours below get a fallback,
  // through || because ?? would let an empty text pass.
  const palette = customPalette ?? look.palette
  return {
    palette,
    accent: palette.accent || look.accent,
    pageGradient: look.pageGradient,
    accentEnd: look.accentEnd,
    divider: look.divider,
    logoFace: look.logoFace,
    cardShadow: customPalette ? look.ownShadow : look.shadow,
    disabledSubmit: look.disabledSubmit,
    help: {
      button: palette.accent || look.helpButton,
      icon: palette.accent || look.helpIcon,
      title: palette.title || look.helpTitle,
      text: palette.subtitle || look.helpText,
      face: palette.cardBg || look.helpFace,
      border: look.helpBorder,
      close: palette.accent || '#3b82f6',
      closeText: palette.submitText || '#FFFFFF',
    },
  }
}

/** Absent is the usual height, an empty text the smallest. */
export function resolveLoginLogoSize(logoHeight: unknown = 88): {width: number; height: number} {
  // Number() turns null and an empty text into 0, which the clamp lifts to 40, while "abc" becomes
  // NaN and falls back to 88 as undefined does. A numeric text such as "120" counts as 120, and
  // 500 is cut to 200.
  const asked = Number(logoHeight)
  const height = Number.isFinite(asked) ? Math.min(200, Math.max(40, asked)) : 88
  // The width follows the clamped height within its own limits: 88 gives 189.2, rounded to 189,
  // while 40 gives 86 and is raised to 96, and 200 gives 430 and is cut to 260.
  return {height, width: Math.min(260, Math.max(96, Math.round(height * 2.15)))}
}
