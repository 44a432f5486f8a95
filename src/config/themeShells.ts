/*
 * Builds the branding that a packaged app lends to its companies. A company key is first matched
 * to an app; a key that matches none takes the shell of the build's own app, except in the
 * flagship build, where it gets an empty one. An empty name or logo is left out altogether, so
 * spreading a shell doesn't overwrite a value with a blank.
 */
import {LUMATRIX_DEFAULT_BACKGROUND, LUMATRIX_DEFAULT_NAV} from './brandColors'
import {
  FLAGSHIP_APP_ID,
  matchPackagedAppIdByCompanyKey,
  packagedApps,
  resolvePackagedAppId,
  resolvePackagedAppName,
} from './packagedApps'
import {resolvePackagedLogoUri} from './packagedLogos'

/** The packaged app's branding, which lies under every company's theme. */
export type PackagedThemeShell = {
  backgroundColor?: string
  secondaryColor?: string
  primaryColor?: string
  textColor?: string
  appName?: string
  logoUrl?: string
}

const flagshipColors = {
  backgroundColor: LUMATRIX_DEFAULT_BACKGROUND,
  secondaryColor: LUMATRIX_DEFAULT_NAV,
  primaryColor: '#000000',
  textColor: '#EAF2FF',
}

export function resolvePackagedThemeShell(appId?: string | null): PackagedThemeShell {
  const id = appId?.trim() || resolvePackagedAppId()
  // The deployed name comes first here, ahead of the name settings that resolvePackagedAppName
  // prefers.
  const appName = (Object.hasOwn(packagedApps, id) && packagedApps[id].name) || resolvePackagedAppName(id)
  const logoUrl = resolvePackagedLogoUri(id)
  return {
    ...(id === FLAGSHIP_APP_ID && flagshipColors),
    ...(appName && {appName}),
    ...(logoUrl && {logoUrl}),
  }
}

export function resolveCompanyThemeShell(companyKey?: string | null): PackagedThemeShell {
  const appId = matchPackagedAppIdByCompanyKey(companyKey)
  if (appId) return resolvePackagedThemeShell(appId)
  if (!companyKey?.trim() || resolvePackagedAppId() === FLAGSHIP_APP_ID) return {}
  return resolvePackagedThemeShell()
}
