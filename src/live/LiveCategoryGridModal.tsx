import {type ReactNode, useState} from 'react'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {filterChannelsBySearchQuery} from '../catalog/filterChannelsBySearchQuery'
import type {LiveCategoryRow} from '../catalog/groupLiveChannelsByCategory'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import type {CatalogChannel} from '../theme/catalogTypes'
import {PrimeCarouselCardInner} from '../ui/PrimeCarouselCardInner'
import {fitTv} from '../ui/primeCarouselMetrics'
import {SearchGrid, type SearchGridLayout} from '../ui/SearchGrid'
import {describeFound} from '../ui/searchGridPages'
import {useShell} from '../ui/shellContext'
import {type ChannelIndexMap, resolveChannelCatalogIndex} from './channelIndexMap'
import {liveTexts} from './liveTexts'
import {useCardOk} from './useCardOk'
import {FailedCoversContext, useCover} from './useCover'

const gap = 12
const columnStep = 152
const sheetMax = 1120
const accent = '#38bdf8'

export type LiveCategoryGridModalProps = {
  visible: boolean
  onClose: () => void
  category: LiveCategoryRow | null
  catalogChannels: CatalogChannel[]
  channelIndexByKey?: ChannelIndexMap
  onChannelPress: (index: number) => void
  onChannelLongPress?: (channel: CatalogChannel) => void
  resolveChannelSubtitle?: (channel: CatalogChannel) => string
  favoriteKeySet?: ReadonlySet<string>
  autoFocusSearch?: boolean
  pageSize?: number
  apiBase?: string
  isRadio?: boolean
  /** Lies over the page. */
  children?: ReactNode
}

/** The channels of one category, page by page, with a search over them. Each opening starts afresh. */
export function LiveCategoryGridModal(props: LiveCategoryGridModalProps) {
  const {visible, category} = props
  return visible && category ? <CategoryPage key={category.key} {...props} category={category} /> : null
}

function CategoryPage(props: LiveCategoryGridModalProps & {category: LiveCategoryRow}) {
  const {category, catalogChannels, channelIndexByKey, isRadio = false} = props
  const shell = useShell()
  const texts = isRadio ? liveTexts.radio : liveTexts.live
  const [failedCovers] = useState(() => new Set<string>())
  const sorted = useSortedChannels(category.channels)

  const pick = (channel: CatalogChannel, close: () => void) => {
    const index = resolveChannelCatalogIndex(catalogChannels, channel, channelIndexByKey)
    if (index < 0) return
    close()
    props.onChannelPress(index)
  }
  return (
    <FailedCoversContext value={failedCovers}>
      <SearchGrid<CatalogChannel>
        title={category.label.trim() || texts.listHeading}
        findItems={query => filterChannelsBySearchQuery(sorted, query)}
        readKey={channelStreamKey}
        renderCard={(channel, {width, onPress}) => (
          <GridCard {...props} channel={channel} width={width} onPick={onPress} />
        )}
        onItemPress={pick}
        renderEmpty={query =>
          query
            ? `No hay ${texts.countLabel} que coincidan con «${query}».`
            : `No hay ${texts.countLabel} disponibles.`
        }
        describeCount={range => describeFound(range, sorted.length, texts.countLabel)}
        layout={resolveCategoryGrid(shell.width, fitTv(100, shell) / 100)}
        texts={{
          back: 'Cerrar',
          field: texts.search,
          placeholder: `${texts.search}…`,
          clear: 'Limpiar búsqueda',
        }}
        pageSize={props.pageSize}
        autoFocusSearch={props.autoFocusSearch}
        onClose={props.onClose}
      >
        {props.children}
      </SearchGrid>
    </FailedCoversContext>
  )
}

function useSortedChannels(channels: CatalogChannel[]) {
  // Sorting thousands of channels at each key would hold up the next one.
  'use memo'
  return sortChannelsByName(channels)
}

/** `scale` is above 1 on a television's wide browser. */
export function resolveCategoryGrid(windowWidth: number, scale = 1): SearchGridLayout {
  const width = Math.max(280, Math.min(windowWidth - 16, sheetMax * scale) - 32)
  const columns = Math.min(6, Math.max(2, Math.floor((width + gap) / (columnStep * scale))))
  return {width, columns, gap, cardWidth: (width - gap * (columns - 1)) / columns}
}

type GridCardProps = LiveCategoryGridModalProps & {
  channel: CatalogChannel
  width: number
  onPick: () => void
}

function GridCard({channel, width, onPick, ...grid}: GridCardProps) {
  const {catalogChannels, channelIndexByKey, isRadio, onChannelLongPress} = grid
  const index = resolveChannelCatalogIndex(catalogChannels, channel, channelIndexByKey)
  const [cover, markFailed] = useCover(
    pickCoverUrl(LOGO_FIRST, grid.apiBase, channel, catalogChannels[index]),
  )
  const ok = useCardOk({onPress: onPick, onLongPress: () => onChannelLongPress?.(channel)})
  return (
    <PrimeCarouselCardInner
      aspect="live"
      width={width}
      height={Math.round(width * 0.5625)}
      title={channel.name?.trim() || (channel as {tvgName?: string}).tvgName?.trim() || 'Canal'}
      subtitle={grid.resolveChannelSubtitle?.(channel) ?? channel.groupTitle?.trim()}
      imageUrl={cover}
      onCoverError={markFailed}
      badge={isRadio ? 'RADIO' : undefined}
      favorite={grid.favoriteKeySet?.has(channelStreamKey(channel))}
      accent={accent}
      iconFallback={isRadio ? liveTexts.radio.icon : liveTexts.live.icon}
      onPress={onPick}
      onLongPress={() => onChannelLongPress?.(channel)}
      onFocus={ok.takeOk}
      onBlur={ok.leaveOk}
    />
  )
}
