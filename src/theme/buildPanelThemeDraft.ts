import type {ModuleSwitches} from './homeTheme'
import {lookFields, type ThemeFormLook, writeLook} from './lookFields'
import type {PanelThemeDraft} from './panelThemeDraft'
import {asText} from './readValue'
import {enrichThemeWithSplash, NO_SPLASH_FIELDS} from './splashTheme'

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
