import {requestField, requestList} from '../../config/requestField'
import {writeDocument} from '../../config/writeDocument'
import {type AppForceUpdateConfig, FORCE_UPDATE_FIELDS} from '../../session/appForceUpdate'

/** One rule for each packaged app. */
export function fetchDeveloperAppForceUpdateConfigs(): Promise<AppForceUpdateConfig[]> {
  const document = `query {developerAppForceUpdateConfigs {${FORCE_UPDATE_FIELDS}}}`
  return requestList('developerAppForceUpdateConfigs', document)
}

/** Null where the server answered nothing. */
export function saveAppForceUpdateConfig(config: AppForceUpdateConfig) {
  const types = {
    appId: 'String!',
    enabled: 'Boolean!',
    minVersion: 'String!',
    androidStoreUrl: 'String',
    iosStoreUrl: 'String',
    title: 'String',
    message: 'String',
  }
  const document = writeDocument('mutation', 'upsertAppForceUpdateConfig', types, FORCE_UPDATE_FIELDS)
  const variables = {
    appId: config.appId.trim(),
    enabled: Boolean(config.enabled),
    minVersion: config.minVersion?.trim() ?? '',
    androidStoreUrl: config.androidStoreUrl?.trim() || null,
    iosStoreUrl: config.iosStoreUrl?.trim() || null,
    title: config.title?.trim() || null,
    message: config.message?.trim() || null,
  }
  return requestField<AppForceUpdateConfig>('upsertAppForceUpdateConfig', document, {variables})
}
