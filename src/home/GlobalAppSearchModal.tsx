/*
 * Searches the whole catalogue from one field and lists the viewer's history while nothing is
 * typed. The modal keeps no query of its own: it gives SearchGrid functions that find, draw, count
 * and pick rows, and the grid calls them with the query or the row. A picked row leaves through
 * onSelectResult, either as a history item or as a channel with its query. resolveSearchLayout
 * works out the columns from the window's width, and GlobalSearchCard draws one row at the width
 * it is given.
 */
import {useEffect} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {prepareSearch} from '../catalog/catalogSearchText'
import {toLoadableImage} from '../catalog/pickCoverUrl'
import {
  type GlobalSearchRow,
  mapHistoryToGlobalSearchRows,
  type SearchHistoryItem,
  searchGlobalCatalog,
} from '../catalog/searchGlobalCatalog'
import {CoverImage} from '../platform/CoverImage'
import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel, ContentKind} from '../theme/catalogTypes'
import {Icon} from '../ui/Icon'
import {useI18n} from '../ui/LanguageProvider'
import {fitTv} from '../ui/primeCarouselMetrics'
import {SearchGrid, type SearchGridCard, type SearchGridLayout} from '../ui/SearchGrid'
import {searchGridColors} from '../ui/SearchGridField'
import {useShell} from '../ui/shellContext'
import {TvButton} from '../ui/TvButton'

type GlobalAppSearchModalProps<HistoryItem extends SearchHistoryItem> = {
  visible: boolean
  onClose: () => void
  catalog: CatalogChannel[]
  isCatalogAwaited?: boolean
  historyItems: HistoryItem[]
  moduleAccess: Record<'live' | 'series' | 'movie' | 'radio', boolean>
  apiBase: string
  pageSize?: number
  autoFocusSearch?: boolean
  /**
   * The payload follows the kind: 'continueWatching' comes with the history item itself, a content
   * kind with an object whose channel may be null.
   */
  onSelectResult: (
    kind: ContentKind | 'continueWatching',
    payload: HistoryItem | {channel: CatalogChannel | null; query?: string},
  ) => void
}

const RESULT_LIMIT = 240

const texts = {
  back: 'Cerrar búsqueda',
  field: 'Buscar en toda la app',
  placeholder: 'Películas, series o canales…',
  clear: 'Limpiar',
}

/** One search over everything; before it, what the viewer left unfinished. Each opening starts afresh. */
export function GlobalAppSearchModal<HistoryItem extends SearchHistoryItem>(
  props: GlobalAppSearchModalProps<HistoryItem>,
) {
  const {visible, catalog, isCatalogAwaited, historyItems, moduleAccess, onSelectResult} = props
  const {t} = useI18n()
  const shell = useShell()
  // This stands above the early return because hooks must run in the same order on each render. It
  // runs again if the catalogue changes while the search is open, and nothing here waits for the
  // promise.
  useEffect(() => {
    if (visible) void prepareSearch(catalog, giveLoopTurn)
  }, [visible, catalog])
  // Returning null unmounts the grid and throws its state away; merely hiding it would keep that
  // state for the next opening.
  if (!visible) return null

  const numbers = new Intl.NumberFormat('es')
  const history = mapHistoryToGlobalSearchRows(historyItems)
  // An empty query means the history, not a search without hits. RESULT_LIMIT applies to the
  // catalogue branch alone.
  const findItems = (query: string): GlobalSearchRow<HistoryItem>[] =>
    query
      ? (searchGlobalCatalog(catalog, query, moduleAccess, {
          limit: RESULT_LIMIT,
        }) as GlobalSearchRow<HistoryItem>[])
      : history
  const pick = (row: GlobalSearchRow<HistoryItem>, close: () => void) => {
    close()
    // The page goes first, so that a question about the title lies over the home.
    setTimeout(() => {
      // A row resumes only if it is marked as history and carries its item; otherwise it opens by
      // kind. The timer has no cleanup because it has to outlive the modal that close takes away.
      if (row.fromHistory && row.historyItem) onSelectResult('continueWatching', row.historyItem)
      else onSelectResult(row.kind, {channel: row.channel, query: row.query})
    }, 16)
  }
  return (
    <SearchGrid
      title="Buscar"
      findItems={findItems}
      readKey={row => row.id}
      renderCard={(row, card) => <GlobalSearchCard row={row} card={card} apiBase={props.apiBase} />}
      onItemPress={pick}
      renderEmpty={query =>
        query && isCatalogAwaited
          ? t('tv.home.loadingContent')
          : query
            ? `No hay resultados para «${query}».`
            : 'Aquí verás lo que hayas visto o dejado a medias.\nEscribe para buscar en películas, series y canales.'
      }
      describeCount={({first, shown, found, isSearching}) => {
        // A count taken before the catalogue has arrived would mislead, so a search shows none
        // until then. The history doesn't depend on the catalogue and keeps its count.
        if (isCatalogAwaited && isSearching) return ''
        if (found === 0) return isSearching ? 'Sin resultados' : 'Sin historial todavía'
        // first counts from zero, hence the added one: first 20, shown 20 and found 53 give "21–40
        // de 53".
        const range = `${numbers.format(first + 1)}–${numbers.format(first + shown)} de ${numbers.format(found)}`
        return isSearching ? range : `Recientes · ${range}`
      }}
      layout={resolveSearchLayout(shell.width)}
      texts={texts}
      pageSize={props.pageSize ?? 20}
      debounceMs={220}
      autoFocusSearch={props.autoFocusSearch ?? true}
      onClose={props.onClose}
      belowField={query =>
        !query && history.length > 0 ? <Text style={styles.hint}>Continuar viendo</Text> : null
      }
    />
  )
}

/**
 * Takes the column count from the raw window width and the card width from what remains after
 * margins and gaps. At 800 there are 5 columns: 800 - 24 = 776, less four gaps of 6 leaves 752, so
 * a card is 150 wide and the grid 774. Rounding down keeps a row from outgrowing its space, and
 * the returned width is summed up again from the rounded cards.
 */
export function resolveSearchLayout(windowWidth: number): SearchGridLayout {
  const columns = windowWidth < 420 ? 3 : windowWidth < 640 ? 4 : windowWidth < 900 ? 5 : 6
  // A width of 0 counts as 360 here, which gives 336. The lower bound of 280 takes effect in
  // windows narrower than 304.
  const width = Math.max(280, (windowWidth || 360) - 24)
  const gap = 6
  const cardWidth = Math.floor((width - gap * (columns - 1)) / columns)
  return {columns, cardWidth, gap, rowGap: 10, width: cardWidth * columns + gap * (columns - 1)}
}

const kinds: Record<string, {icon: string; color: string}> = {
  movie: {icon: 'film-outline', color: '#38bdf8'},
  series: {icon: 'tv-outline', color: '#a78bfa'},
  radio: {icon: 'radio-outline', color: '#fbbf24'},
  live: {icon: 'videocam-outline', color: '#34d399'},
}

type GlobalSearchCardProps = {row: GlobalSearchRow; card: SearchGridCard; apiBase: string}

export function GlobalSearchCard({row, card, apiBase}: GlobalSearchCardProps) {
  const shell = useShell()
  // A kind without an entry gets the icon and colour of live.
  const {icon, color} = kinds[row.kind] ?? kinds.live
  // A missing ratio counts as 0, and the clamp keeps the bar inside its track. The bar is drawn
  // strictly between 0.02 and 0.92, so 0.4 fills 40% while 0.95, nearly finished, shows none.
  const progress = Math.min(1, Math.max(0, row.progressRatio ?? 0))
  return (
    <TvButton
      variant="grid"
      accessibilityLabel={`${row.kindLabel}: ${row.title}`}
      hasTVPreferredFocus={card.hasTVPreferredFocus}
      onPress={card.onPress}
      style={{width: card.width}}
    >
      <View style={[styles.cover, {height: Math.round(card.width * 1.25)}]}>
        {row.coverUrl ? (
          <CoverImage uri={toLoadableImage(row.coverUrl, apiBase)} fit="cover" style={styles.picture} />
        ) : (
          <Icon name={icon} size={28} color={searchGridColors.mutedText} />
        )}
        <Text style={[styles.kind, {backgroundColor: color, fontSize: fitTv(10, shell)}]}>
          {row.kindLabel}
        </Text>
        {progress > 0.02 && progress < 0.92 && (
          <View style={styles.track}>
            <View style={[styles.seen, {width: `${Math.round(progress * 100)}%`}]} />
          </View>
        )}
      </View>
      <Text numberOfLines={1} style={[styles.title, {fontSize: fitTv(13, shell)}]}>
        {row.title}
      </Text>
      <Text numberOfLines={1} style={[styles.label, {fontSize: fitTv(11, shell)}]}>
        {row.kindLabel}
      </Text>
    </TvButton>
  )
}

/**
 * The picture is absolute and so takes no part in the cover's centring. The kind label and the
 * track are rendered after it and therefore lie on top.
 */
const styles = StyleSheet.create({
  hint: {color: searchGridColors.text, fontSize: 15, fontWeight: '700'},
  // A remote's ring takes some of the card's width.
  cover: {
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 10,
    backgroundColor: '#15181f',
  },
  picture: {position: 'absolute', width: '100%', height: '100%'},
  kind: {
    position: 'absolute',
    top: 6,
    left: 6,
    overflow: 'hidden',
    borderRadius: 5,
    paddingHorizontal: 6,
    paddingVertical: 2,
    color: '#06101c',
    fontWeight: '800',
  },
  track: {position: 'absolute', left: 0, right: 0, bottom: 0, height: 4, backgroundColor: 'rgba(0,0,0,0.6)'},
  seen: {height: '100%', backgroundColor: '#E50914'},
  title: {marginTop: 6, paddingHorizontal: 4, color: searchGridColors.text, fontWeight: '700'},
  label: {paddingHorizontal: 4, paddingBottom: 3, color: searchGridColors.mutedText},
})
