import type {AuthLoginConfig} from '../../theme/authLoginConfig'
import {pickReadableTextOn} from '../../theme/pickReadableTextOn'
import {readHexRgb, readLuminance, withHexAlpha} from '../../theme/toColor'

type GivenPalette = Partial<AuthLoginConfig['palette']>

/** What a company that chose no colour gets, in both layouts. */
const sharedColors = {
  title: '#F8FAFC',
  subtitle: '#94A3B8',
  label: '#CBD5E1',
  inputText: '#F8FAFC',
  inputIcon: '#64748B',
  placeholder: '#64748B',
  errorBoxBg: 'rgba(127, 29, 29, 0.38)',
  errorText: '#FECACA',
  submitText: '#FFFFFF',
  footerMuted: '#64748B',
}

const layoutColors = {
  phone: {
    pageBg: '#070B14',
    cardBg: 'rgba(12, 18, 32, 0.98)',
    cardBorder: '',
    accent: '#3B7DD8',
    inputBg: 'rgba(22, 32, 52, 0.95)',
    inputBorder: 'rgba(71, 85, 105, 0.55)',
    inputFocusedBorder: '#3B7DD8',
    submitBtn: '#4f5d73',
  },
  tv: {
    pageBg: '#05070a',
    cardBg: 'rgba(22, 27, 34, 0.55)',
    cardBorder: 'rgba(255, 255, 255, 0.1)',
    accent: '#3B82F6',
    inputBg: '#161b22',
    inputBorder: 'rgba(255, 255, 255, 0.08)',
    inputFocusedBorder: '#60A5FA',
    submitBtn: '#2563EB',
  },
}

export type LoginPalette = ReturnType<typeof resolveLoginPalette>

/** The company's colours, the layout's where it has none, and texts that can be read on them. */
export function resolveLoginPalette(layout: keyof typeof layoutColors, given: GivenPalette) {
  const isTv = layout === 'tv'
  const own: GivenPalette = Object.fromEntries(Object.entries(given).filter(([, color]) => color))
  const colors = {...sharedColors, ...layoutColors[layout], ...own}
  const cardBg = own.cardBg ?? (isTv ? own.loginBoxColor : undefined) ?? colors.cardBg
  const signInCardBg = isTv ? (own.loginBoxColor ?? cardBg) : cardBg
  const submitBtn = own.submitBtn ?? (isTv ? own.accent : undefined) ?? colors.submitBtn
  const onCard = (color: string) => pickReadableTextOn(signInCardBg, color)
  const mute = (background: string) =>
    pickReadableTextOn(
      background,
      own.subtitle ?? (readLuminance(background) > 0.55 ? '#5B6779' : colors.subtitle),
    )
  return {
    ...colors,
    cardBg,
    signInCardBg,
    submitBtn,
    inputFocusedBorder: own.inputFocusedBorder ?? own.accent ?? colors.inputFocusedBorder,
    title: onCard(colors.title),
    subtitle: mute(signInCardBg),
    label: onCard(colors.label),
    errorText: onCard(colors.errorText),
    footerMuted: onCard(colors.footerMuted),
    inputText: pickReadableTextOn(colors.inputBg, colors.inputText),
    submitText: pickReadableTextOn(submitBtn, colors.submitText),
    accentText: pickReadableTextOn(colors.accent, colors.submitText),
    /** Keeps a button apart from a card of its colour. */
    buttonEdge: withHexAlpha(pickReadableTextOn(submitBtn, colors.submitText), '33'),
    dialogTitle: pickReadableTextOn(cardBg, colors.title),
    dialogText: mute(cardBg),
    /** The page shines through a dark one; through a light one it would take its dark texts away. */
    helperBg: hexToRgba(cardBg, readLuminance(cardBg) > 0.55 ? 0.92 : 0.45),
  }
}

/** What has an alpha already keeps it. */
export function hexToRgba(color: string, alpha: number): string {
  if (/^rgba?\(/i.test(color)) return color
  return `rgba(${readHexRgb(withHexAlpha(color, ''))?.join(', ')}, ${alpha})`
}

export const paintLoginSheen = (pageBg: string) =>
  `linear-gradient(135deg, ${pageBg}, rgba(255,255,255,0.06), ${pageBg})`
