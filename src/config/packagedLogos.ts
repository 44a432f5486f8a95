/*
 * Finds the pictures of the packaged apps: the logo, the home overlay and the page icon. Functions
 * that return an image source give the bundled image's number and end at the flagship logo, while
 * those that return an address turn the number into a URI and give "" when there is no image.
 */
import {resolvePackagedImageUri} from '../platform/packagedImage'
import {matchPackagedAppIdByCompanyKey, resolvePackagedAppId, resolvePackagedAppName} from './packagedApps'

type PackagedImages = {logo: number; homeOverlay?: number; pageIcon: number}

const flagshipLogo: number = require('../../assets/logo_dravo.png')

const images: Record<string, PackagedImages | undefined> = {
  lumatrix: {logo: flagshipLogo, pageIcon: require('../../assets/favicon.png')},
  pralumextv: {
    logo: require('../../assets/apps/pralumextv/logo.png'),
    homeOverlay: require('../../assets/apps/pralumextv/adaptive-icon.png'),
    pageIcon: require('../../assets/apps/pralumextv/favicon.png'),
  },
  vantorotv: {
    logo: require('../../assets/apps/vantorotv/logo.png'),
    pageIcon: require('../../assets/apps/vantorotv/favicon.png'),
  },
}

export function resolveAppLogoSource(): number {
  return images[resolvePackagedAppId()]?.logo ?? flagshipLogo
}

/**
 * An app without an overlay image gets the logo of the build's own app, whatever id was passed.
 */
export function resolveHomeOverlayLogoSource(appId?: string | null): number {
  return images[appId?.trim() || resolvePackagedAppId()]?.homeOverlay ?? resolveAppLogoSource()
}

export const resolveAppLogoAccessibilityLabel = () => resolvePackagedAppName()

export function resolvePackagedLogoUri(appId: string): string {
  const logo = images[appId]?.logo
  // A theme shell leaves out an empty address, so an app without images adds no logoUrl to it.
  return logo === undefined ? '' : resolvePackagedImageUri(logo)
}

/** The page's icon: the company's logo, else that of its packaged app; empty when there is neither. */
export function resolveWebFaviconHref(company: {
  logoUrl?: string | null
  companyKey?: string | null
}): string {
  const icon = images[matchPackagedAppIdByCompanyKey(company.companyKey)]?.pageIcon
  return company.logoUrl?.trim() || (icon === undefined ? '' : resolvePackagedImageUri(icon))
}
