import type {HomeTheme, ModuleSwitches} from './homeTheme'
import {lookFields, type ThemeFormLook, writeLook} from './lookFields'
import {asText} from './readValue'
import {enrichThemeWithSplash, NO_SPLASH_FIELDS} from './splashTheme'

/** Type of the message that tells a preview frame that its company's draft has changed. */
export const TOVIX_THEME_DRAFT_MESSAGE = 'TOVIX_THEME_DRAFT_UPDATE'

/** An unsaved theme in the shape that the client reads. Its readers take `_panelPreviewModules` out first. */
export type PanelThemeDraft = HomeTheme & {_panelPreviewModules?: {[Key in keyof ModuleSwitches]-?: boolean}}

export function buildPanelThemeDraft(
  form: Partial<ThemeFormLook> | null | undefined,
  welcomeText?: string | null,
  modules?: ModuleSwitches | null,
): PanelThemeDraft | null {
  if (!form) return null
  return enrichThemeWithSplash({
    ...writeLook(lookFields, form),
    welcomeText: asText(welcomeText),
    splashTheme: form.splashTheme,
    ...(form.splashTheme && NO_SPLASH_FIELDS),
    playerUi: form.playerUi,
    _panelPreviewModules: {
      permitirTvEnVivo: Boolean(modules?.permitirTvEnVivo),
      permitirSeries: Boolean(modules?.permitirSeries),
      permitirPeliculas: Boolean(modules?.permitirPeliculas),
      permitirRadio: Boolean(modules?.permitirRadio),
    },
  })
}
