import {decodeOrKeep} from '../config/decodeOrKeep'

/** Which face a page's path opens: the client, or one of the back offices. */
export type WebRoute = 'home' | 'panel' | 'developer' | 'crm_wizard'

const WIZARD_PATH = /^\/empresa\/([^/]+)\/api-crm\/wizard\/?$/i

export function resolveRouteFromPath(path: string): WebRoute {
  if (path === '/panel' || path === '/panel/') return 'panel'
  if (path === '/developer' || path === '/developer/') return 'developer'
  return WIZARD_PATH.test(path) ? 'crm_wizard' : 'home'
}

export function resolveCompanyKeyFromWizardPath(path: string): string {
  return decodeOrKeep(WIZARD_PATH.exec(path)?.[1] ?? '')
}
