import {parseAccessScreensJson, serializeAccessScreensJson} from './accessScreens'
import type {TemaEmpresa} from './homeTheme'
import {parseLauncherModulesJson, serializeLauncherModulesJson} from './launcherModules'
import {parseLoginThemeJson, serializeLoginThemeJson} from './loginTheme'
import {
  LOGO_BG_PERCENT_DEFAULT,
  LOGO_BG_PERCENT_MAX,
  LOGO_BG_PERCENT_MIN,
  LOGO_SIZE_DEFAULT,
  LOGO_SIZE_MAX,
  LOGO_SIZE_MIN,
} from './logoPlacement'
import type {lookColumns} from './lookColumns'
import {normalizeNavigationMode} from './navigationMode'
import {parseNotificationsConfigJson, serializeNotificationsConfigJson} from './notificationsConfig'
import {parsePlayerUiJson, serializePlayerUiJson} from './playerUi'
import {asText} from './readValue'
import {parseSplashThemeJson, serializeSplashThemeJson} from './splashTheme'
import {anyTruth, type BlockField, type FormOf, numberWithin, onUnlessFalse} from './themeBlock'

type LookColumn = keyof typeof lookColumns
type LookFieldName<Column = LookColumn> = Column extends `${infer Block}Json` ? Block : Column

/** One field of a company's look: how the panel's form reads it from the record, and what a save sends. */
export type LookField<Value> = BlockField<Value> & {
  /** The record's name of a block, which is a JSON text there. */
  json?: LookColumn
}

const writeTyped = (value: unknown) => asText(value).trim() || null

/** Also for colours: half a one can't be put in order, and viewers' pages say what an empty one stands for. */
const typedText: LookField<string> = {read: asText, write: writeTyped}

function textOr(unset: string, writeUnset: string | null = null): LookField<string> {
  return {
    read: value => (value == null ? unset : asText(value)),
    write: value => writeTyped(value) ?? writeUnset,
  }
}

function sizeWithin(min: number, max: number, unset: number): LookField<number> {
  return {read: numberWithin(min, max, unset).read, write: value => value}
}

export function lookBlock<Value>(
  json: LookColumn,
  read: (value: unknown) => Value,
  serialize: (value: unknown) => string | null,
): LookField<Value> {
  return {json, read, write: value => (value ? serialize(value) : null)}
}

/** Every field of the look but the live categories. What an empty record gives is the panel's default. */
export const lookFields = {
  appName: {
    read: value => (/^default$/i.test(asText(value)) ? '' : asText(value)),
    write: writeTyped,
  } satisfies LookField<string>,
  welcomeText: typedText,
  secondaryText: typedText,
  primaryColor: typedText,
  playerColor: typedText,
  secondaryColor: typedText,
  channelsPanelColor: typedText,
  backgroundColor: typedText,
  textColor: typedText,
  showBorders: onUnlessFalse,
  borderRadius: sizeWithin(0, 32, 10),
  /** null: the logo was removed. */
  logoUrl: {
    read: value => (value === null ? null : asText(value)),
    write: writeTyped,
  } satisfies LookField<string | null>,
  logoSize: sizeWithin(LOGO_SIZE_MIN, LOGO_SIZE_MAX, LOGO_SIZE_DEFAULT),
  logoPosition: {read: value => asText(value) || 'top-left', write: asText} satisfies LookField<string>,
  logoBackground: anyTruth,
  logoAsBackground: anyTruth,
  logoBackgroundOutside: anyTruth,
  logoOverlayEnabled: {
    read: value => value === undefined || Boolean(value),
    write: value => value !== false,
  } satisfies LookField<boolean>,
  logoBackgroundSize: sizeWithin(LOGO_BG_PERCENT_MIN, LOGO_BG_PERCENT_MAX, LOGO_BG_PERCENT_DEFAULT),
  channelsEnabled: onUnlessFalse,
  channelsPosition: {
    read: value => (value === 'right' ? 'right' : 'left'),
    write: asText,
  } satisfies LookField<string>,
  channelsTitle: textOr('Canales', 'Canales'),
  headerText: textOr('Live'),
  footerText: typedText,
  headerShowLogo: onUnlessFalse,
  headerShowClock: onUnlessFalse,
  headerShowDate: onUnlessFalse,
  headerHidePageName: anyTruth,
  launcherModules: lookBlock('launcherModulesJson', parseLauncherModulesJson, serializeLauncherModulesJson),
  navigationMode: {read: normalizeNavigationMode, write: normalizeNavigationMode},
  loginTheme: lookBlock('loginThemeJson', parseLoginThemeJson, serializeLoginThemeJson),
  accessScreens: lookBlock('accessScreensJson', parseAccessScreensJson, serializeAccessScreensJson),
  notificationsConfig: lookBlock(
    'notificationsConfigJson',
    parseNotificationsConfigJson,
    serializeNotificationsConfigJson,
  ),
  splashTheme: lookBlock('splashThemeJson', parseSplashThemeJson, serializeSplashThemeJson),
  playerUi: lookBlock('playerUiJson', parsePlayerUiJson, serializePlayerUiJson),
} satisfies {[Name in LookFieldName]?: LookField<unknown>}

type LookFields = Record<string, LookField<unknown>>

/** The part of the panel's editable theme that this folder reads; the panel adds its live categories. */
export type ThemeFormLook = FormOf<typeof lookFields>

export function readLook<Fields extends LookFields>(
  fields: Fields,
  record: TemaEmpresa | null | undefined,
): FormOf<Fields> {
  const entries = Object.entries(fields).map(([name, field]) => [
    name,
    field.read(record?.[nameInRecord(name, field)]),
  ])
  return Object.fromEntries(entries)
}

/** The named fields as the backend keeps them; without names, all. */
export function writeLook(
  fields: LookFields,
  form: Readonly<Record<string, unknown>>,
  names: readonly string[] = Object.keys(fields),
): Partial<TemaEmpresa> {
  return Object.fromEntries(
    names.map(name => [nameInRecord(name, fields[name]), fields[name].write(form[name])]),
  )
}

export function nameInRecord(name: string, {json}: LookField<unknown>) {
  return json ?? (name as LookColumn)
}
