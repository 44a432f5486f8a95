import {ENTRIES_IN_SLICE} from '../catalog/deriveInSlices'
import {CHANNELS_LIST_LIMIT, nameFewChannels} from '../catalog/listChannelNames'
import {filterCatalogByModuleAccess} from '../catalog/moduleAccess'
import {STRUCTURAL_THEME_SHELL} from '../config/defaultTheme'
import {resolveCompanyAwareAppName} from '../config/packagedApps'
import {resolveCompanyThemeShell, resolvePackagedThemeShell} from '../config/themeShells'
import {giveLoopTurn} from '../platform/giveLoopTurn'
import {prepareCatalogChannelForCache} from '../playback/prepareCatalogForLocalCache'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme, ModuleSwitches} from '../theme/homeTheme'
import {primeThemeLogoCache} from '../theme/logoSource'
import type {PanelThemeDraft} from '../theme/panelThemeDraft'
import {enrichThemeWithSplash} from '../theme/splashTheme'

/** A company's look over the packaged app's, never over the default theme; in a preview the panel's draft on top. */
export function mergeCompanyThemeFromPayload(
  payload: HomeTheme | null,
  draft: PanelThemeDraft | null,
  companyKey: string,
  companyName?: string | null,
): HomeTheme {
  const packagedShell = resolvePackagedThemeShell()
  const companyShell = resolveCompanyThemeShell(companyKey)
  const look: HomeTheme = {...payload, ...withoutPreviewModules(draft)}
  const theme = enrichThemeWithSplash<HomeTheme>({
    ...STRUCTURAL_THEME_SHELL,
    ...packagedShell,
    ...companyShell,
    ...look,
  })
  return primeThemeLogoCache(
    {
      ...theme,
      // Only the look's own: the shells bear the packaged app's name, which may be another brand.
      appName: resolveCompanyAwareAppName({appName: look.appName, companyKey, companyName}),
      logoUrl: theme.logoUrl?.trim() || companyShell.logoUrl || packagedShell.logoUrl || '',
    },
    companyKey,
  )
}

export function withoutPreviewModules(draft: PanelThemeDraft | null): HomeTheme {
  const {_panelPreviewModules, ...look} = draft ?? {}
  return look
}

/** Leaves out what the company's switched-off modules would show. */
export function withModulesFilteredCatalog(theme: HomeTheme, modules: ModuleSwitches | null): HomeTheme {
  const catalog = theme.channelsCatalog ?? []
  const channelsCatalog = filterCatalogByModuleAccess(catalog, modules)
  if (channelsCatalog.length === catalog.length) return theme
  return {...theme, channelsCatalog, channelsList: nameFewChannels(channelsCatalog)}
}

/** Streams in the form that the device keeps; big catalogs without their second list of names. */
export async function withPreparedCatalog(theme: HomeTheme): Promise<HomeTheme> {
  const catalog = theme.channelsCatalog
  if (!catalog?.length) return theme
  const channelsCatalog: CatalogChannel[] = []
  for (const entry of catalog) {
    const count = channelsCatalog.push(prepareCatalogChannelForCache(entry))
    if (count % ENTRIES_IN_SLICE === 0) await giveLoopTurn()
  }
  return {
    ...theme,
    channelsCatalog,
    channelsList: catalog.length > CHANNELS_LIST_LIMIT ? [] : theme.channelsList,
  }
}
