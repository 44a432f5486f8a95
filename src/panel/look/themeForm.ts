import {parseLiveCategoriesFormValue, serializeLiveCategoriesJson} from '../../catalog/liveCategories'
import type {TemaEmpresa} from '../../theme/homeTheme'
import {lookBlock, lookFields, readLook, writeLook} from '../../theme/lookFields'
import {isRecord} from '../../theme/readValue'
import type {FormOf} from '../../theme/themeBlock'

export const themeFields = {
  ...lookFields,
  liveCategories: lookBlock('liveCategoriesJson', parseLiveCategoriesFormValue, serializeLiveCategoriesJson),
}

/** A company's look as the panel edits it: texts and colours as typed, every JSON block as an object. */
export type ThemeForm = FormOf<typeof themeFields>
export type ThemeFieldName = keyof ThemeForm

/** A change of some fields; of a block the keys that change are enough. */
export type ThemePatch = {
  [Name in ThemeFieldName]?: ThemeForm[Name] extends object ? Partial<ThemeForm[Name]> : ThemeForm[Name]
}

export const themeFieldNames = Object.keys(themeFields) as ThemeFieldName[]

export function createDefaultThemeForm(): ThemeForm {
  return readLook(themeFields, null)
}

export function mapTemaEmpresaToThemeForm(record: TemaEmpresa | null | undefined): ThemeForm {
  return readLook(themeFields, record)
}

export function writeThemeForm(form: ThemeForm, names: readonly ThemeFieldName[]) {
  return writeLook(themeFields, form, names)
}

export function patchThemeForm(form: ThemeForm, patch: ThemePatch): ThemeForm {
  const current: Record<string, unknown> = form
  const changes = Object.entries(patch).map(([name, value]) => {
    const block = current[name]
    return [name, isRecord(block) && isRecord(value) ? {...block, ...value} : value]
  })
  return {...form, ...Object.fromEntries(changes)}
}
