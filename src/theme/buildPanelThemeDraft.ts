import {serializeAccessScreensJson} from './accessScreens'
import type {HomeTheme, ModuleSwitches, ThemeFormLook} from './homeTheme'
import {serializeLauncherModulesJson} from './launcherModules'
import {serializeLoginThemeJson} from './loginTheme'
import {serializePlayerUiJson} from './playerUi'
import {asText} from './readValue'
import {enrichThemeWithSplash, NO_SPLASH_FIELDS, serializeSplashThemeJson} from './splashTheme'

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
    appName: form.appName,
    welcomeText: asText(welcomeText),
    secondaryText: form.secondaryText,
    primaryColor: form.primaryColor,
    playerColor: form.playerColor || null,
    secondaryColor: form.secondaryColor,
    channelsPanelColor: form.channelsPanelColor || null,
    backgroundColor: form.backgroundColor,
    textColor: form.textColor,
    showBorders: form.showBorders,
    borderRadius: form.borderRadius,
    logoUrl: form.logoUrl,
    logoSize: form.logoSize,
    logoPosition: form.logoPosition,
    logoBackground: form.logoBackground,
    logoAsBackground: form.logoAsBackground,
    logoBackgroundOutside: form.logoBackgroundOutside,
    logoOverlayEnabled: form.logoOverlayEnabled !== false,
    logoBackgroundSize: form.logoBackgroundSize,
    channelsEnabled: form.channelsEnabled,
    channelsPosition: form.channelsPosition,
    channelsTitle: form.channelsTitle,
    headerText: form.headerText,
    footerText: form.footerText,
    headerShowLogo: form.headerShowLogo !== false,
    headerShowClock: form.headerShowClock !== false,
    headerShowDate: form.headerShowDate !== false,
    headerHidePageName: Boolean(form.headerHidePageName),
    launcherModulesJson: serializeLauncherModulesJson(form.launcherModules),
    navigationMode: form.navigationMode || 'auto',
    loginThemeJson: form.loginTheme ? serializeLoginThemeJson(form.loginTheme) : null,
    accessScreensJson: form.accessScreens ? serializeAccessScreensJson(form.accessScreens) : null,
    splashThemeJson: form.splashTheme ? serializeSplashThemeJson(form.splashTheme) : null,
    splashTheme: form.splashTheme,
    ...(form.splashTheme && NO_SPLASH_FIELDS),
    playerUiJson: form.playerUi ? serializePlayerUiJson(form.playerUi) : null,
    playerUi: form.playerUi,
    _panelPreviewModules: {
      permitirTvEnVivo: Boolean(modules?.permitirTvEnVivo),
      permitirSeries: Boolean(modules?.permitirSeries),
      permitirPeliculas: Boolean(modules?.permitirPeliculas),
      permitirRadio: Boolean(modules?.permitirRadio),
    },
  })
}
