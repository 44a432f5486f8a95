/*
 * Tells which packaged app this build is and which name to show for it or for a company. Ids pass
 * through foldWord before they are looked up in packagedApps, and deployName turns an id that
 * isn't there into "". That empty string lets the name functions chain their sources with "||"
 * until one has something to say.
 */
import {readAppExtra} from '../platform/appRecord'
import {readBuildSetting} from './buildSettings'
import deployApps from './deployApps.json'
import {foldWord} from './foldText'

export type PackagedApp = {
  label: string
  slug: string
  name: string
  version: string
  android: {package: string}
}

export const packagedApps: Record<string, PackagedApp> = deployApps.apps

export const FLAGSHIP_APP_ID = 'lumatrix'

/**
 * An own-key check, so that a word like "constructor" doesn't pass for an app.
 */
const isPackagedApp = (id: string) => Object.hasOwn(packagedApps, id)
const deployName = (id: string) => (isPackagedApp(id) ? packagedApps[id].name.trim() : '')

export function resolvePackagedAppId(): string {
  const candidates = [
    readBuildSetting('TOVIX_APP_ID'),
    readAppExtra('tovixAppId'),
    process.env.TOVIX_APP || process.env.TOVIX_CLIENT,
    readBuildSetting('TOVIX_DEMO_APP'),
  ]
  // The order of the candidates is their rank, and an id that packagedApps doesn't have is skipped
  // like a blank one. The fallback isn't looked up.
  return candidates.map(foldWord).find(isPackagedApp) ?? foldWord(deployApps.defaultApp || FLAGSHIP_APP_ID)
}

/**
 * The two name settings win even when a caller passes an appId; resolvePackagedAppNameById leaves
 * them out.
 */
export function resolvePackagedAppName(appId: string = resolvePackagedAppId()): string {
  return (
    readBuildSetting('TOVIX_APP_NAME_OVERRIDE') ||
    readBuildSetting('TOVIX_APP_NAME') ||
    deployName(foldWord(appId) || resolvePackagedAppId()) ||
    'Lumatrix'
  )
}

export function resolvePackagedAppNameById(appId: string): string {
  return deployName(foldWord(appId))
}

/** A theme that was never named carries the name "default". */
export function resolveEffectiveAppName(name: unknown, fallback: string = resolvePackagedAppName()): string {
  const trimmed = String(name ?? '').trim()
  return trimmed && trimmed.toLowerCase() !== 'default' ? trimmed : fallback
}

/** The packaged app that a company belongs to, or "". */
export function matchPackagedAppIdByCompanyKey(companyKey: unknown): string {
  const key = foldWord(companyKey)
  const letters = onlyLettersAndDigits(key)
  if (!letters) return ''
  if (key.includes('vantoro')) return 'vantorotv'
  if (key.includes('pralumex')) return 'pralumextv'
  if (isPackagedApp(letters)) return letters
  // Either text may be the start of the other: "lumatrixx1" and "luma" are both near the id
  // "lumatrix". An empty id is excluded because every text starts with "".
  const isNear = (id: string) => id !== '' && (letters.startsWith(id) || id.startsWith(letters))
  return Object.keys(packagedApps).find(id => isNear(onlyLettersAndDigits(id))) ?? ''
}

function onlyLettersAndDigits(text: string) {
  return text.toLowerCase().replace(/[^a-z0-9]/g, '')
}

export function resolveCompanyAwareAppName(
  company: {appName?: string | null; companyKey?: string | null; companyName?: string | null} = {},
): string {
  return (
    resolveEffectiveAppName(company.appName, '') ||
    deployName(matchPackagedAppIdByCompanyKey(company.companyKey)) ||
    company.companyName?.trim() ||
    resolvePackagedAppName()
  )
}
