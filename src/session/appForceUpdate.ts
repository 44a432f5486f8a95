import {requestField} from '../config/requestField'

/** The lowest version of a packaged app that may still run. */
export type AppForceUpdateConfig = {
  appId: string
  enabled?: boolean | null
  minVersion?: string | null
  androidStoreUrl?: string | null
  iosStoreUrl?: string | null
  /** Read by older clients alone. */
  title?: string | null
  message?: string | null
  updatedAt?: string | null
}

export const FORCE_UPDATE_FIELDS =
  'appId enabled minVersion androidStoreUrl iosStoreUrl title message updatedAt'

/** Undefined when nobody answers: a failed question never blocks an app, nor lets one in. */
export async function fetchAppForceUpdateConfig(
  appId: string,
): Promise<AppForceUpdateConfig | null | undefined> {
  const id = appId.trim()
  if (!id) return null
  const document = `query ($appId: String!) {appForceUpdateConfig(appId: $appId) {${FORCE_UPDATE_FIELDS}}}`
  return requestField<AppForceUpdateConfig>('appForceUpdateConfig', document, {
    variables: {appId: id},
  }).catch(() => undefined)
}
