import {foldText, slugify} from '../config/foldText'
import type {CatalogChannel} from '../theme/catalogTypes'
import {cutText, isRecord} from '../theme/readValue'
import {channelStreamKey} from './channelStreamKey'
import {compareSpanish} from './spanishOrder'

export const ALL_LIVE_CATEGORY_ID = 'todos-los-canales'
export const ALL_LIVE_CATEGORY_LABEL = 'Todos los canales'

export const LIVE_CATEGORY_NAME_MAX = 80
const SLUG_MAX = 64
const KEYS_MAX = 8000

export type LiveCategory = {
  id: string
  name: string
  /** True for the category of all channels, which has no keys. */
  system?: boolean
  /** `channelStreamKey` values as the panel stored them; compare them with `canonicalStreamKey`. */
  channelKeys?: string[]
}

/** A company's live categories, kept as JSON in its theme's `liveCategoriesJson`. */
export type LiveCategoriesConfig = {
  version: 1
  playlistHasCategories: boolean
  /** True once the company edited its categories, also when it removed them all. */
  userConfigured: boolean
  categories: LiveCategory[]
}

type MaybeChannels = CatalogChannel[] | null | undefined

const asList = (channels: MaybeChannels) => (Array.isArray(channels) ? channels : [])

const allChannelsCategory = (): LiveCategory => ({
  id: ALL_LIVE_CATEGORY_ID,
  name: ALL_LIVE_CATEGORY_LABEL,
  system: true,
})

export function emptyLiveCategoriesConfig(): LiveCategoriesConfig {
  return {
    version: 1,
    playlistHasCategories: false,
    userConfigured: false,
    categories: [allChannelsCategory()],
  }
}

export function clearedLiveCategoriesConfig(hasPlaylistCategories?: boolean): LiveCategoriesConfig {
  return {
    ...emptyLiveCategoriesConfig(),
    playlistHasCategories: hasPlaylistCategories === true,
    userConfigured: true,
  }
}

export function normalizeLiveCategoriesConfig(value: unknown): LiveCategoriesConfig {
  const source = isRecord(value) ? value : {}
  const categories: LiveCategory[] = []
  for (const item of Array.isArray(source.categories) ? source.categories : []) {
    if (!isRecord(item)) continue
    const id = cutText(item.id, Number.POSITIVE_INFINITY) || `cat-${categories.length}`
    const system = item.system === true || id === ALL_LIVE_CATEGORY_ID
    const name = cutText(item.name, LIVE_CATEGORY_NAME_MAX)
    const category: LiveCategory = {
      id,
      name: name || (system ? ALL_LIVE_CATEGORY_LABEL : 'Categoría'),
      system,
    }
    if (!system && Array.isArray(item.channelKeys)) category.channelKeys = normalizeKeys(item.channelKeys)
    categories.push(category)
  }
  if (!categories.some(category => category.system)) categories.unshift(allChannelsCategory())
  return {
    version: 1,
    playlistHasCategories: source.playlistHasCategories === true,
    userConfigured: source.userConfigured === true,
    categories,
  }
}

function normalizeKeys(keys: unknown[]): string[] {
  const texts = keys.map(key => cutText(key, Number.POSITIVE_INFINITY)).filter(Boolean)
  return [...new Set(texts)].slice(0, KEYS_MAX)
}

/** Null for anything that holds no list of categories. */
export function parseLiveCategoriesJson(text: string | null | undefined): LiveCategoriesConfig | null {
  if (typeof text !== 'string' || text.trim() === '') return null
  try {
    const value: unknown = JSON.parse(text)
    return isRecord(value) && Array.isArray(value.categories) ? normalizeLiveCategoriesConfig(value) : null
  } catch {
    return null
  }
}

export function parseLiveCategoriesFormValue(value: unknown): LiveCategoriesConfig {
  if (typeof value === 'string') return parseLiveCategoriesJson(value) ?? emptyLiveCategoriesConfig()
  return isRecord(value) ? normalizeLiveCategoriesConfig(value) : emptyLiveCategoriesConfig()
}

/** Null for a config that says no more than no config does. */
export function serializeLiveCategoriesJson(config: unknown): string | null {
  if (!isRecord(config)) return null
  const normalized = normalizeLiveCategoriesConfig(config)
  return normalized.userConfigured || hasOwnCategory(normalized) ? JSON.stringify(normalized) : null
}

const hasOwnCategory = ({categories}: LiveCategoriesConfig) => categories.some(category => !category.system)

export function channelHasPlaylistCategory(channel: CatalogChannel | null | undefined): boolean {
  return !!channel?.groupTitle?.trim()
}

export function playlistHasCategories(channels: MaybeChannels): boolean {
  return asList(channels).some(channelHasPlaylistCategory)
}

export function slugKey(text: string): string {
  return slugify(text).slice(0, SLUG_MAX)
}

export function titleCaseLabel(text: string): string {
  return text
    .trim()
    .split(/\s+/)
    .map(word => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ')
}

type PlaylistGroup = {name: string; keys: Set<string>}

/** One category for each group title of the playlist. */
export function bootstrapLiveCategoriesFromChannels(channels: MaybeChannels): LiveCategoriesConfig {
  const config = emptyLiveCategoriesConfig()
  const groupsByTitle = new Map<string, PlaylistGroup>()
  const groupsByKey = new Map<string, PlaylistGroup>()
  for (const channel of asList(channels)) {
    const title = channel?.groupTitle?.trim()
    if (!title) continue
    config.playlistHasCategories = true
    const key = channelStreamKey(channel)
    if (!key) continue
    let group = groupsByTitle.get(title)
    if (!group) {
      const groupKey = toGroupKey(title)
      group = groupsByKey.get(groupKey) ?? {name: titleCaseLabel(title), keys: new Set()}
      groupsByKey.set(groupKey, group)
      groupsByTitle.set(title, group)
    }
    group.keys.add(key)
  }

  const takenIds = new Set([ALL_LIVE_CATEGORY_ID])
  const categories = [...groupsByKey.values()].map(({name, keys}, index): LiveCategory => {
    const id = pickFreeId(slugKey(name) || `grp-${index + 1}`, takenIds)
    takenIds.add(id)
    return {id, name, channelKeys: [...keys]}
  })
  categories.sort((first, second) => compareSpanish(first.name, second.name))
  config.categories.push(...categories)
  return config
}

/**
 * Titles that differ in case, accents and punctuation only are one group. An id can't tell the others apart: it has
 * room for Latin letters alone.
 */
function toGroupKey(title: string): string {
  const folded = foldText(title)
  return (
    folded.replace(/[^a-z0-9\u00df-\u1fff\u3040-\ud7ff\uf900-\ufdff]+/g, '-').replace(/^-|-$/g, '') || folded
  )
}

export function pickFreeId(id: string, takenIds: Set<string>): string {
  let free = id
  for (let number = 2; takenIds.has(free); number++) free = `${id}-${number}`
  return free
}

export function collectPlaylistCategoryGroups(
  channels: MaybeChannels,
): {id: string; name: string; channelCount: number}[] {
  return bootstrapLiveCategoriesFromChannels(channels)
    .categories.filter(category => !category.system)
    .map(({id, name, channelKeys = []}) => ({id, name, channelCount: channelKeys.length}))
}

type LiveCategoriesSource = 'saved' | 'cleared' | 'playlist' | 'empty'

/** What the panel starts from, and where it comes from. */
export function resolvePanelLiveCategoriesConfig(
  stored: unknown,
  channels: MaybeChannels,
): {config: LiveCategoriesConfig; source: LiveCategoriesSource} {
  const config = parseLiveCategoriesFormValue(stored)
  if (hasOwnCategory(config)) return {config, source: 'saved'}
  if (config.userConfigured) return {config, source: 'cleared'}
  if (!playlistHasCategories(channels)) return {config, source: 'empty'}
  return {config: bootstrapLiveCategoriesFromChannels(channels), source: 'playlist'}
}
