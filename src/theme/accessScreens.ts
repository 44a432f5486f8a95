/*
 * Turns a company's settings for the offline and geofence messages into what a screen can draw,
 * and back into JSON for saving. One table of fields drives the defaults, the reading and the
 * writing, so the three can't drift apart. To resolve a screen, the settings are read first, then
 * the theme's palette, then the two are combined into colours, texts and an image.
 */
import type {HomeTheme} from './homeTheme'
import {pickLogoUrl} from './pickLogoUrl'
import {pickReadableTextOn} from './pickReadableTextOn'
import {isRecord} from './readValue'
import {
  color,
  type FormOf,
  image,
  offUnlessTrue,
  onUnlessFalse,
  readBlock,
  text,
  writeBlock,
} from './themeBlock'
import {readScreenColor} from './toColor'

/**
 * The part after `offline` or `geofence` must be the same for both kinds, because
 * `resolveAccessScreen` builds the field names from the kind. A text has its greatest length and
 * the default that stands in for an empty one.
 */
const accessFields = {
  inheritThemeColors: onUnlessFalse,
  offlineTitle: text(120, 'Sin conexión'),
  offlineMessage: text(
    600,
    'No hay conexión a internet. Compruebe su red Wi\u2011Fi o datos móviles e intente de nuevo.',
  ),
  offlineImageUrl: image,
  offlineUseThemeLogo: offUnlessTrue,
  offlineBgColor: color,
  offlineTextColor: color,
  geofenceTitle: text(120, 'Acceso no permitido'),
  geofenceMessage: text(
    600,
    'No puede usar la aplicación desde esta red o ubicación. Si cree que es un error, contacte a su proveedor de TV.',
  ),
  geofenceImageUrl: image,
  geofenceUseThemeLogo: offUnlessTrue,
  geofenceBgColor: color,
  geofenceTextColor: color,
}

export type AccessScreensForm = FormOf<typeof accessFields>

/**
 * Reading without a value leaves each field at its default.
 */
export function createDefaultAccessScreensForm(): AccessScreensForm {
  return readBlock(accessFields)
}

/**
 * Takes the JSON text as well as an object that is already parsed; null gives the defaults.
 */
export function parseAccessScreensJson(value: unknown): AccessScreensForm {
  return readBlock(accessFields, value)
}

/**
 * Cuts texts to their limits and writes blank ones as null, which read as the default later.
 */
export function serializeAccessScreensJson(form: unknown): string {
  return JSON.stringify(writeBlock(accessFields, form))
}

/** What one full-screen message shows. */
export type AccessScreen = {
  title: string
  message: string
  imageUrl: string | null
  icon: string
  backgroundColor: string
  textColor: string
}

export type ThemePaletteForAccess = {primary: string; secondary: string; background: string; text: string}

type PaletteSource = Pick<HomeTheme, 'primaryColor' | 'secondaryColor' | 'backgroundColor' | 'textColor'>

/**
 * Each colour falls back by itself, so a theme with just a primary colour still gets a full
 * palette.
 */
export function resolveThemePaletteForAccess(theme: PaletteSource | null | undefined): ThemePaletteForAccess {
  return {
    primary: readScreenColor(theme?.primaryColor) || '#000000',
    secondary: readScreenColor(theme?.secondaryColor) || '#121826',
    background: readScreenColor(theme?.backgroundColor) || '#FFFFFF',
    text: readScreenColor(theme?.textColor) || '#111111',
  }
}

/** The screen's own colours where it has any; what it lacks follows the theme. */
export function resolveScreenColors(
  own: {backgroundColor: string; textColor: string} | null,
  themeBackground: string,
  themeText: string,
): Pick<AccessScreen, 'backgroundColor' | 'textColor'> {
  // The background must be settled first, as the text colour is chosen to be readable on it: an
  // own `#eeeeee` with white theme text gives `#0F172A`.
  const backgroundColor = readScreenColor(own?.backgroundColor) || themeBackground
  return {
    backgroundColor,
    textColor: readScreenColor(own?.textColor) || pickReadableTextOn(backgroundColor, themeText),
  }
}

type AccessScreenKind = 'offline' | 'geofence'

type AccessScreenSource = PaletteSource & Pick<HomeTheme, 'accessScreens' | 'accessScreensJson' | 'logoUrl'>

export function resolveAccessScreen(
  theme: AccessScreenSource | null | undefined,
  kind: AccessScreenKind,
): AccessScreen {
  // A settings object goes before the JSON text when the theme has both.
  const block = parseAccessScreensJson(
    isRecord(theme?.accessScreens) ? theme.accessScreens : theme?.accessScreensJson,
  )
  const palette = resolveThemePaletteForAccess(theme)
  const prefix = kind === 'offline' ? 'offline' : 'geofence'
  const own = {backgroundColor: block[`${prefix}BgColor`], textColor: block[`${prefix}TextColor`]}
  // Inheriting passes null, which hides the screen's own colours even when they are filled in.
  const colors = resolveScreenColors(block.inheritThemeColors ? null : own, palette.primary, palette.text)

  // The types exclude this case, but a value that slips past them at run time gets an empty
  // message in place of the geofence texts.
  if (kind !== 'offline' && kind !== 'geofence') {
    return {title: '', message: '', imageUrl: null, icon: 'location-outline', ...colors}
  }
  // The screen's own image goes first, then the theme logo if it was asked for, and null when
  // neither exists.
  const themeLogo = block[`${prefix}UseThemeLogo`] ? pickLogoUrl(theme?.logoUrl) : ''
  return {
    title: block[`${prefix}Title`],
    message: block[`${prefix}Message`],
    imageUrl: block[`${prefix}ImageUrl`] || themeLogo || null,
    icon: kind === 'offline' ? 'cloud-offline-outline' : 'location-outline',
    ...colors,
  }
}
