import type {ThemeFormLook} from './lookFields'
import {isInlineImageTooLong} from './pickLogoUrl'

/**
 * The images of a theme form that are too long to be saved, by field name. Writers leave them out, so an editor must
 * ask before it saves and tells its user "saved".
 */
export function listOversizedImages(form: Partial<ThemeFormLook> | null | undefined): string[] {
  const images = {
    logoUrl: form?.logoUrl,
    'loginTheme.logoUrl': form?.loginTheme?.logoUrl,
    'splashTheme.splashLogoUrl': form?.splashTheme?.splashLogoUrl,
    'accessScreens.offlineImageUrl': form?.accessScreens?.offlineImageUrl,
    'accessScreens.geofenceImageUrl': form?.accessScreens?.geofenceImageUrl,
    'notificationsConfig.maintenanceImageUrl': form?.notificationsConfig?.maintenanceImageUrl,
  }
  return Object.entries(images)
    .filter(([, url]) => isInlineImageTooLong(url))
    .map(([name]) => name)
}
