/*
 * Turns a company's player colour block into the colours of the player, and a form back into JSON
 * text. The keys of one table of defaults drive the form, the JSON and the resolved result, so a
 * key added there reaches all three. Forms keep an empty text for an unset colour. Only
 * resolvePlayerUi fills the gaps, from the theme's base colours or the defaults, and it then makes
 * unset signs readable on their grounds.
 */
import type {HomeTheme} from './homeTheme'
import {pickReadableTextOn} from './pickReadableTextOn'
import {asText, hasBlockJson, isRecord, type JsonRecord} from './readValue'
import {type BlockField, readBlock, writeBlock} from './themeBlock'
import {readHexRgb, toColor} from './toColor'

type ThemeBases = {accent: string; panel: string; text: string}

/** What each colour is while the company sets none. The order is that of the form and of its JSON text. */
const unsetColors = {
  stageBg: '#0A0A0A',
  chromeButtonBg: 'rgba(15, 23, 42, 0.82)',
  chromeButtonBorder: 'rgba(255,255,255,0.18)',
  chromeIcon: '#e2e8f0',
  chromeTitle: '#f8fafc',
  chromeSubtitle: 'rgba(226, 232, 240, 0.72)',
  backButtonBg: 'rgba(15, 23, 42, 0.82)',
  backButtonText: '#f1f5f9',
  progressTrack: 'rgba(255,255,255,0.14)',
  // A black accent would hide the fill on the dark default stage, so the fill alone is replaced;
  // accent itself stays black.
  progressFill: ({accent}: ThemeBases) => (accent === '#000000' || accent === '#000' ? '#f8fafc' : accent),
  progressKnob: '#f8fafc',
  transportGroupBg: '#111111',
  transportGroupBorder: 'rgba(255,255,255,0.16)',
  transportIcon: '#e2e8f0',
  playButtonBg: '#1e293b',
  playButtonIcon: '#f8fafc',
  controlButtonBg: '#111111',
  controlButtonBorder: 'rgba(255,255,255,0.18)',
  controlButtonIcon: '#e2e8f0',
  controlButtonActiveBg: '#1a1a1a',
  channelListBg: ({panel}: ThemeBases) => panel,
  channelListTitle: '#f1f5f9',
  channelListMeta: '#64748b',
  channelCardBg: ({panel}: ThemeBases) => withAlpha(panel, 0.92),
  channelCardBgActive: ({accent}: ThemeBases) => withAlpha(accent, 0.22),
  channelCardBorder: 'rgba(148,163,184,0.22)',
  channelCardBorderActive: ({accent}: ThemeBases) => accent,
  // Only the exact text #111111 is swapped. On a white list #E2E8F0 is then too light, and
  // resolvePlayerUi turns it into #0F172A.
  channelName: ({text}: ThemeBases) => (text === '#111111' ? '#E2E8F0' : text),
  channelNameActive: '#FFFFFF',
  channelNumberBg: 'rgba(15,23,42,0.65)',
  channelLogoBg: '#FFFFFF',
  channelLogoBorder: 'rgba(148,163,184,0.35)',
  liveBadgeBg: 'rgba(239, 68, 68, 0.18)',
  liveBadgeBorder: 'rgba(239, 68, 68, 0.45)',
  liveBadgeDot: '#ef4444',
  liveBadgeText: '#fecaca',
  nowBadgeBg: '#EF4444',
  nowBadgeText: '#FFFFFF',
}

type PlayerUiColorKey = keyof typeof unsetColors

/** Signs, each with the ground that it stands on: a company may have chosen that alone. */
const signsOnGrounds: [sign: PlayerUiColorKey, ground: PlayerUiColorKey][] = [
  ['chromeIcon', 'chromeButtonBg'],
  ['backButtonText', 'backButtonBg'],
  ['transportIcon', 'transportGroupBg'],
  ['playButtonIcon', 'playButtonBg'],
  ['controlButtonIcon', 'controlButtonBg'],
  ['channelListTitle', 'channelListBg'],
  ['channelName', 'channelListBg'],
  ['channelNameActive', 'channelListBg'],
  ['liveBadgeText', 'channelListBg'],
]

export type PlayerUiForm = Record<PlayerUiColorKey, string>
export type ResolvedPlayerUi = PlayerUiForm & {accent: string}

export const PLAYER_UI_COLOR_KEYS = Object.keys(unsetColors) as PlayerUiColorKey[]

/**
 * An unusable colour is written as undefined, which JSON.stringify leaves out.
 */
const playerColor: BlockField<string> = {read: pickColor, write: value => pickColor(value) || undefined}
const playerFields = fromKeys(() => playerColor)

function fromKeys<Value>(pick: (key: PlayerUiColorKey) => Value) {
  return Object.fromEntries(PLAYER_UI_COLOR_KEYS.map(key => [key, pick(key)])) as Record<
    PlayerUiColorKey,
    Value
  >
}

/**
 * Gives the trimmed colour or an empty text. An rgb text is checked only at its start, so an
 * unfinished "rgba(1," passes here and is dropped by toColor in resolvePlayerUi.
 */
function pickColor(value: unknown): string {
  const color = asText(value).trim()
  if (/^rgba?\(/i.test(color)) return color.slice(0, 64)
  return /^#(?:[\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i.test(color) ? color : ''
}

export function createDefaultPlayerUiForm(): PlayerUiForm {
  return readBlock(playerFields)
}

export function parsePlayerUiJson(value: unknown): PlayerUiForm {
  return readBlock(playerFields, value)
}

/** The JSON text wins over the form with all its keys, also the empty ones. */
export function mergePlayerUiForm(jsonText?: unknown, form?: unknown, baseForm?: unknown): PlayerUiForm {
  const merged = {...createDefaultPlayerUiForm(), ...(isRecord(baseForm) && baseForm)}
  // parsePlayerUiJson returns every key, so this spread leaves none of the base's colours.
  if (hasBlockJson(jsonText)) return {...merged, ...parsePlayerUiJson(jsonText)}
  const edited: JsonRecord = isRecord(form) ? form : {}
  // null and undefined mean not edited; an empty text is an edit that clears the colour.
  for (const key of PLAYER_UI_COLOR_KEYS) if (edited[key] != null) merged[key] = pickColor(edited[key])
  return merged
}

/**
 * Gives null when no key holds a usable colour. A form that is no record counts as one with
 * nothing set.
 */
export function serializePlayerUiJson(form: unknown): string | null {
  const json = JSON.stringify(writeBlock(playerFields, form))
  return json === '{}' ? null : json
}

type PlayerUiSource = Pick<
  HomeTheme,
  | 'playerUiJson'
  | 'playerUi'
  | 'playerColor'
  | 'primaryColor'
  | 'channelsPanelColor'
  | 'secondaryColor'
  | 'textColor'
>

export function resolvePlayerUi(theme: PlayerUiSource | null | undefined): ResolvedPlayerUi {
  const block = parsePlayerUiJson(theme?.playerUiJson || theme?.playerUi)
  const bases = {
    accent: toColor(theme?.playerColor) || toColor(theme?.primaryColor) || '#f8fafc',
    panel: toColor(theme?.channelsPanelColor) || toColor(theme?.secondaryColor) || '#0f172a',
    text: toColor(theme?.textColor) || '#f8fafc',
  }
  // A block's value counts only if toColor can read it; otherwise the default applies, computed
  // from the bases where it is a function.
  const colors = fromKeys(key => {
    const unset = unsetColors[key]
    return toColor(block[key]) || (typeof unset === 'string' ? unset : unset(bases))
  })
  // Runs once all grounds are known, since a ground may come from the theme. No ground is itself a
  // sign, so the order of the pairs doesn't matter.
  for (const [sign, ground] of signsOnGrounds) {
    // A sign that the company chose stands even at low contrast. With controlButtonBg #fff alone,
    // the default #e2e8f0 is too close and becomes #0F172A.
    if (!toColor(block[sign])) colors[sign] = pickReadableTextOn(colors[ground], colors[sign])
  }
  return {...colors, accent: bases.accent}
}

/** An rgb colour keeps its own alpha; a colour name becomes white. */
function withAlpha(color: string, alpha: number): string {
  if (/^rgba?\(/i.test(color)) return color
  return `rgba(${(readHexRgb(color) ?? [255, 255, 255]).join(',')},${alpha})`
}

/**
 * Returns the same object when there is no block, else a copy whose playerUi holds all keys. Unset
 * ones stay empty there, because resolvePlayerUi supplies the defaults.
 */
export function enrichThemeWithPlayerUi<Theme>(theme: Theme): Theme {
  if (!isRecord(theme) || !(hasBlockJson(theme.playerUiJson) || isRecord(theme.playerUi))) return theme
  return {...theme, playerUi: mergePlayerUiForm(theme.playerUiJson, theme.playerUi)}
}
