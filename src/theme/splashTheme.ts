/*
 * Turns a splash block into flat splash fields on the theme, and those fields into the props of a
 * splash. enrichThemeWithSplash merges the JSON text over the stored record, fills a missing logo
 * and size from the theme, lays the result over a copy and passes that on for the player colours.
 * splashPropsFromTheme reads the flat fields and checks them again, so it also works on fields
 * that no block produced. Both steps drop unset values instead of passing them on empty.
 */
import type {HomeTheme} from './homeTheme'
import {pickLogoUrl} from './pickLogoUrl'
import {enrichThemeWithPlayerUi} from './playerUi'
import {asNumber, clamp, cutText, hasBlockJson, isRecord, type JsonRecord, readJsonRecord} from './readValue'
import {
  type BlockField,
  color,
  type FormOf,
  image,
  onUnlessFalse,
  readBlock,
  text,
  writeBlock,
} from './themeBlock'
import {toColor} from './toColor'

/** 0: automatic. */
const splashLogoSize: BlockField<number> = {read: readLogoSize, write: readLogoSize}

const splashFields = {
  useMainLogo: onUnlessFalse,
  splashBackgroundColor: color,
  splashSpinnerColor: color,
  splashTextColor: color,
  splashText: text(300),
  splashLogoUrl: image,
  logoSize: splashLogoSize,
}

export type SplashThemeForm = FormOf<typeof splashFields>

function readLogoSize(value: unknown): number {
  const size = readPositive(value)
  // 0 must skip the clamp, or automatic would become 48; 10 gives 48 and 500 gives 320.
  return size && clamp(size, 48, 320)
}

function readPositive(value: unknown): number {
  const number = asNumber(value)
  return Number.isFinite(number) && number > 0 ? number : 0
}

export function createDefaultSplashThemeForm(): SplashThemeForm {
  return readBlock(splashFields)
}

/** Also reads the key names of older blocks. */
export function parseSplashThemeJson(value: unknown): SplashThemeForm {
  const json: JsonRecord = readJsonRecord(value) ?? {}
  // An empty newer key gives way to an older one. The spread comes first so that these results
  // replace the raw keys.
  return readBlock(splashFields, {
    ...json,
    splashBackgroundColor: json.splashBackgroundColor || json.backgroundColor,
    splashSpinnerColor: json.splashSpinnerColor || json.spinnerColor,
    splashTextColor: json.splashTextColor || json.textColor || json.subtitleColor,
    splashText: json.splashText || json.subtitle || json.title,
    splashLogoUrl: json.splashLogoUrl || json.logoUrl,
  })
}

/** JSON text that can't be read resets the block, whatever the other layers hold. */
export function mergeSplashThemeForm(
  jsonText?: unknown,
  form?: unknown,
  baseForm?: unknown,
): SplashThemeForm {
  // Later layers win. The parsed text holds every key, so it replaces the other layers whole; form
  // and base are copied unchecked and get read when splashFieldsFromForm parses the result.
  return {
    ...createDefaultSplashThemeForm(),
    ...(isRecord(baseForm) && baseForm),
    ...(isRecord(form) && form),
    ...(hasBlockJson(jsonText) && parseSplashThemeJson(jsonText)),
  }
}

export function serializeSplashThemeJson(form: unknown): string | null {
  const block = writeBlock(splashFields, form)
  const {useMainLogo, ...rest} = block
  // A block with useMainLogo on and all else empty equals the defaults and gives null; false alone
  // is worth writing.
  if (useMainLogo && !Object.values(rest).some(Boolean)) return null
  // Empty texts come out of writeBlock as null and become empty texts again here, so their keys
  // stay in the JSON.
  return JSON.stringify(block, (_, value) => value ?? '')
}

type FlatSplashFields = Pick<
  HomeTheme,
  | 'splashBackgroundColor'
  | 'splashSpinnerColor'
  | 'splashTextColor'
  | 'splashText'
  | 'splashLogoUrl'
  | 'splashLogoSize'
>

/** Lies over a theme whose splash is to be replaced: enriching it adds fields but takes none away. */
export const NO_SPLASH_FIELDS: Required<FlatSplashFields> = {
  splashBackgroundColor: '',
  splashSpinnerColor: '',
  splashTextColor: '',
  splashText: '',
  splashLogoUrl: '',
  splashLogoSize: 0,
}

/**
 * The block's own logo comes first, then the theme's unless useMainLogo is false. The size falls
 * back either way: a block with 0 takes the theme's 400 as it is.
 */
export function splashFieldsFromForm(
  form: unknown,
  theme?: {logoUrl?: string | null; logoSize?: number | string | null} | null,
): FlatSplashFields {
  const splash = parseSplashThemeJson(form)
  return keepSet({
    splashBackgroundColor: splash.splashBackgroundColor,
    splashSpinnerColor: splash.splashSpinnerColor,
    splashTextColor: splash.splashTextColor,
    splashText: splash.splashText,
    splashLogoUrl: splash.splashLogoUrl || (splash.useMainLogo ? pickLogoUrl(theme?.logoUrl) : ''),
    splashLogoSize: splash.logoSize || readPositive(theme?.logoSize),
  })
}

export type SplashProps = {
  backgroundColor?: string
  spinnerColor?: string
  textColor?: string
  text?: string
  logoUrl?: string
  logoSize?: number
}

export function splashPropsFromTheme(theme: HomeTheme | null | undefined): SplashProps {
  return keepSet({
    backgroundColor: toColor(cutText(theme?.splashBackgroundColor, 32)),
    spinnerColor: toColor(cutText(theme?.splashSpinnerColor, 32)),
    textColor: toColor(cutText(theme?.splashTextColor, 32)),
    text: cutText(theme?.splashText, 300),
    logoUrl: pickLogoUrl(theme?.splashLogoUrl),
    logoSize: readPositive(theme?.splashLogoSize),
  })
}

function keepSet<Fields extends object>(fields: Fields): Partial<Fields> {
  // Drops empty texts and 0, so that spreading the result over a theme can't blank a field it
  // already has.
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<Fields>
}

/** Every theme passes through here before a screen sees it. What is no record comes back as it is. */
export function enrichThemeWithSplash<Theme>(theme: Theme): Theme {
  if (!isRecord(theme) || !(hasBlockJson(theme.splashThemeJson) || isRecord(theme.splashTheme))) {
    return enrichThemeWithPlayerUi(theme)
  }
  const form = mergeSplashThemeForm(theme.splashThemeJson, theme.splashTheme)
  // The splash fields come after the theme in the spread, so a value set in the block beats a flat
  // one that was there before.
  return enrichThemeWithPlayerUi({...theme, ...splashFieldsFromForm(form, theme)})
}
