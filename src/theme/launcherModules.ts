import {asText, cutText, isRecord, readJsonRecord} from './readValue'
import {type BlockField, type FormOf, readBlock, writeBlock} from './themeBlock'
import {toColor} from './toColor'

export const LAUNCHER_MODULE_KEYS = ['live', 'movie', 'series', 'radio'] as const

export type LauncherModuleKey = (typeof LAUNCHER_MODULE_KEYS)[number]

/** A text stays as typed in the form; the limits hold when it is saved or shown. */
function typedText(limit: number): BlockField<string> {
  return {read: asText, write: value => cutText(value, limit) || undefined}
}

const moduleColor: BlockField<string> = {read: pickHexColor, write: value => pickHexColor(value) || undefined}

const moduleFields = {
  label: typedText(80),
  helper: typedText(160),
  color: moduleColor,
  textColor: moduleColor,
}

type LauncherModuleEntry = FormOf<typeof moduleFields>
export type LauncherModulesForm = Record<LauncherModuleKey, LauncherModuleEntry>

function pickHexColor(value: unknown): string {
  const color = asText(value).trim()
  if (/^rgba?\(/i.test(color)) return color.slice(0, 64)
  if (/^#[\da-f]{3}$/i.test(color)) return color.replace(/[\da-f]/gi, '$&$&').toLowerCase()
  return /^#[\da-f]{6}$/i.test(color) ? color.toLowerCase() : ''
}

export function emptyLauncherModules(): LauncherModulesForm {
  return mergeLauncherModulesForm()
}

export function parseLauncherModulesJson(value: unknown): LauncherModulesForm {
  return mergeLauncherModulesForm(value)
}

/** Later layers win module by module; JSON text that can't be read is no layer. */
export function mergeLauncherModulesForm(
  jsonText?: unknown,
  form?: unknown,
  baseForm?: unknown,
): LauncherModulesForm {
  const layers = [baseForm, form, readJsonRecord(jsonText)].filter(isRecord)
  const entries = LAUNCHER_MODULE_KEYS.map(key => {
    const entry = layers.findLast(layer => isRecord(layer[key]))?.[key]
    return [key, readBlock(moduleFields, entry)]
  })
  return Object.fromEntries(entries)
}

export function serializeLauncherModulesJson(form: unknown): string | null {
  if (!isRecord(form)) return null
  const entries = LAUNCHER_MODULE_KEYS.filter(key => isRecord(form[key]))
    .map(key => [key, writeBlock(moduleFields, form[key])] as const)
    .filter(([, entry]) => Object.values(entry).some(Boolean))
  return entries.length ? JSON.stringify(Object.fromEntries(entries)) : null
}

export type LauncherModuleButton = {
  key: LauncherModuleKey
  label: string
  helper: string
  artSource?: number | {uri: string}
  icon: string
  color?: string
  textColor?: string
}

/** The shell's buttons with the company's own words and colours; what the company left empty stays. */
export function mergeLauncherModuleButtons<Button extends {key: string}>(
  buttons: Button[],
  overrides: unknown,
): Button[] {
  const modules = readJsonRecord(overrides)
  if (!modules || !buttons.length) return buttons
  return buttons.map(button => {
    const override = Object.hasOwn(modules, button.key) && modules[button.key]
    if (!isRecord(override)) return button
    const {color, textColor, ...texts} = writeBlock(moduleFields, override)
    const changes = {...texts, color: toColor(color), textColor: toColor(textColor)}
    return {...button, ...Object.fromEntries(Object.entries(changes).filter(([, value]) => value))}
  })
}
