/*
 * Reads and writes the maintenance block of a theme and resolves it into the screen that viewers
 * see. One field table drives the defaults, the parsing and the serializing, so the three agree on
 * names, limits and fallbacks. The resolver then mixes the block with the theme's palette and
 * logo.
 */
import {type AccessScreen, resolveScreenColors, resolveThemePaletteForAccess} from './accessScreens'
import type {HomeTheme} from './homeTheme'
import {pickLogoUrl} from './pickLogoUrl'
import {isRecord} from './readValue'
import {color, type FormOf, image, onUnlessFalse, readBlock, text, writeBlock} from './themeBlock'

/**
 * The property names are also the keys of the stored JSON, so renaming one would lose values
 * already saved under it.
 */
const maintenanceFields = {
  inheritThemeColors: onUnlessFalse,
  maintenanceTitle: text(120, 'En mantenimiento'),
  maintenanceMessage: text(
    1200,
    'Estamos realizando mejoras en el servicio. Vuelva a intentarlo más tarde o contacte a su proveedor.',
  ),
  maintenanceImageUrl: image,
  maintenanceUseThemeLogo: onUnlessFalse,
  maintenanceBgColor: color,
  maintenanceTextColor: color,
}

export type NotificationsConfigForm = FormOf<typeof maintenanceFields>

export function createDefaultNotificationsConfigForm(): NotificationsConfigForm {
  return readBlock(maintenanceFields)
}

export function parseNotificationsConfigJson(value: unknown): NotificationsConfigForm {
  return readBlock(maintenanceFields, value)
}

export function serializeNotificationsConfigJson(form: unknown): string {
  return JSON.stringify(writeBlock(maintenanceFields, form))
}

type MaintenanceSource = Pick<
  HomeTheme,
  | 'notificationsConfig'
  | 'notificationsConfigJson'
  | 'primaryColor'
  | 'secondaryColor'
  | 'backgroundColor'
  | 'textColor'
  | 'logoUrl'
>

export function resolveMaintenanceScreen(theme: MaintenanceSource | null | undefined): AccessScreen {
  // An already decoded block goes before the JSON text. With neither, the block reads as the
  // defaults.
  const block = parseNotificationsConfigJson(
    isRecord(theme?.notificationsConfig) ? theme.notificationsConfig : theme?.notificationsConfigJson,
  )
  const palette = resolveThemePaletteForAccess(theme)
  const own = {backgroundColor: block.maintenanceBgColor, textColor: block.maintenanceTextColor}
  const themeLogo = block.maintenanceUseThemeLogo ? pickLogoUrl(theme?.logoUrl) : ''
  // The block's own image comes first, then the theme's logo if allowed, then null. When colours
  // are inherited the block's own are withheld, even if they are filled in.
  return {
    title: block.maintenanceTitle,
    message: block.maintenanceMessage,
    imageUrl: block.maintenanceImageUrl || themeLogo || null,
    icon: 'construct-outline',
    ...resolveScreenColors(block.inheritThemeColors ? null : own, palette.secondary, palette.text),
  }
}
