import {cutText} from '../theme/readValue'
import {canonicalStreamKey} from './channelStreamKey'
import {
  ALL_LIVE_CATEGORY_ID,
  LIVE_CATEGORY_NAME_MAX,
  type LiveCategoriesConfig,
  type LiveCategory,
  normalizeLiveCategoriesConfig,
  pickFreeId,
  slugKey,
} from './liveCategories'

const NEW_CATEGORY = 'Nueva categoría'

/** Every edit gives a new config; the one given stays as it is. */
function withCategories(config: LiveCategoriesConfig, categories: LiveCategory[]): LiveCategoriesConfig {
  return normalizeLiveCategoriesConfig({...config, userConfigured: true, categories})
}

export function addLiveCategory(config: LiveCategoriesConfig, name: string): LiveCategoriesConfig {
  const normalized = normalizeLiveCategoriesConfig(config)
  const label = cutText(name, LIVE_CATEGORY_NAME_MAX) || NEW_CATEGORY
  // Each row begins with that name: a colleague's new one would pass for the same.
  const slug = label === NEW_CATEGORY ? '' : slugKey(label)
  const takenIds = new Set(normalized.categories.map(category => category.id))
  const id = pickFreeId(slug || `cat-${Date.now().toString(36)}`, takenIds)
  return withCategories(normalized, [...normalized.categories, {id, name: label, channelKeys: []}])
}

export function removeLiveCategory(config: LiveCategoriesConfig, categoryId: string): LiveCategoriesConfig {
  const normalized = normalizeLiveCategoriesConfig(config)
  const id = categoryId.trim()
  if (!id || id === ALL_LIVE_CATEGORY_ID) return normalized
  return withCategories(
    normalized,
    normalized.categories.filter(category => category.id !== id),
  )
}

export function renameLiveCategory(
  config: LiveCategoriesConfig,
  categoryId: string,
  name: string,
): LiveCategoriesConfig {
  const normalized = normalizeLiveCategoriesConfig(config)
  const id = categoryId.trim()
  const label = cutText(name, LIVE_CATEGORY_NAME_MAX)
  return withCategories(
    normalized,
    normalized.categories.map(category =>
      category.id === id && !category.system && label ? {...category, name: label} : category,
    ),
  )
}

export function setChannelInCategory(
  config: LiveCategoriesConfig,
  categoryId: string,
  channelKey: string,
  isOn: boolean,
): LiveCategoriesConfig {
  const normalized = normalizeLiveCategoriesConfig(config)
  const id = categoryId.trim()
  const key = channelKey.trim()
  if (!id || id === ALL_LIVE_CATEGORY_ID || !key) return normalized
  return withCategories(
    normalized,
    normalized.categories.map(category => {
      if (category.id !== id || category.system) return category
      const {channelKeys = []} = category
      if (isOn) return hasKey(channelKeys, key) ? category : {...category, channelKeys: [...channelKeys, key]}
      const canonical = canonicalStreamKey(key)
      return {...category, channelKeys: channelKeys.filter(other => canonicalStreamKey(other) !== canonical)}
    }),
  )
}

export function isChannelInCategory(
  config: LiveCategoriesConfig,
  categoryId: string,
  channelKey: string,
): boolean {
  const id = categoryId.trim()
  const key = channelKey.trim()
  if (!id || id === ALL_LIVE_CATEGORY_ID || !key) return false
  const category = config.categories.find(other => other.id === id)
  return !!category && !category.system && hasKey(category.channelKeys ?? [], key)
}

const canonicalKeysByList = new WeakMap<string[], Set<string>>()

/** The panel asks this for each row that it draws, of lists with up to 8000 keys. */
function hasKey(channelKeys: string[], key: string): boolean {
  let canonicalKeys = canonicalKeysByList.get(channelKeys)
  if (!canonicalKeys) {
    canonicalKeys = new Set(channelKeys.map(canonicalStreamKey))
    canonicalKeysByList.set(channelKeys, canonicalKeys)
  }
  return canonicalKeys.has(canonicalStreamKey(key))
}
