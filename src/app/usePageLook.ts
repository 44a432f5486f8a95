import {useEffect} from 'react'
import {log} from '../config/log'
import {resolveCompanyAwareAppName} from '../config/packagedApps'
import {resolveWebFaviconHref} from '../config/packagedLogos'
import {applyThemeCssVariables} from '../home/applyThemeCssVariables'
import {applyWebFavicon} from '../platform/applyWebFavicon'
import {setPageTitle} from '../platform/pageAddress'
import type {HomeTheme} from '../theme/homeTheme'
import {applyTvDocumentFlag, isForceTvPreview} from '../ui/tvModes'

/** What the browser's page shows of the company around the app. A device has no page. */
export function usePageLook(homeTheme: HomeTheme, companyKey: string, tvRemote: boolean): void {
  const {primaryColor, playerColor, backgroundColor, secondaryColor} = homeTheme
  const {channelsPanelColor, textColor, borderRadius, logoUrl, appName} = homeTheme
  // biome-ignore lint/correctness/useExhaustiveDependencies: the theme also carries the catalog, which says nothing about the look
  useEffect(
    () => applyThemeCssVariables(homeTheme),
    [
      primaryColor,
      playerColor,
      backgroundColor,
      secondaryColor,
      channelsPanelColor,
      textColor,
      borderRadius,
      logoUrl,
    ],
  )
  useEffect(() => setPageTitle(resolveCompanyAwareAppName({appName, companyKey})), [appName, companyKey])
  useEffect(() => applyWebFavicon(resolveWebFaviconHref({logoUrl, companyKey})), [logoUrl, companyKey])
  useEffect(() => {
    applyTvDocumentFlag(tvRemote)
    if (isForceTvPreview())
      log.info(
        '[tovix-frontend] TV preview: localStorage.removeItem("tovix_force_tv") and reload to leave it.',
      )
  }, [tvRemote])
}
