/*
 * Draws the titles of one category as a searchable grid of posters and leaves it to the caller to
 * say how an item gives its key, label and card. Labels are normalized once per item array, ahead
 * of time by an idle task or else at the first search, and a query is matched against them by
 * position. The shell's width decides the columns, and these decide the size of a card.
 */
import {useEffect, useState} from 'react'
import {toSearchable} from '../catalog/catalogSearchText'
import {isTvDevice} from '../platform/device'
import {PrimeCarouselCardInner} from '../ui/PrimeCarouselCardInner'
import {hasTvRails} from '../ui/primeCarouselMetrics'
import {SearchGrid, type SearchGridCard, type SearchGridLayout} from '../ui/SearchGrid'
import {scheduleIdleTask} from '../ui/scheduleIdleTask'
import {describeFound} from '../ui/searchGridPages'
import {useShell} from '../ui/shellContext'
import type {ShellLayout} from '../ui/useShellLayout'

export type GenreGridCard = {imageUrl: string; primary: string; secondary: string; icon: string}

type GenreGridProps<Item> = {
  title: string
  subtitle?: string
  items: Item[]
  readKey: (item: Item) => string
  /** What the search looks through; it begins with all of them. */
  readLabel: (item: Item) => string
  readCard: (item: Item) => GenreGridCard
  onItemPress: (item: Item) => void
  autoFocusSearch?: boolean
  visible: boolean
  isCovered: boolean
  onClose: () => void
}

const texts = {
  back: 'Volver al catálogo',
  openSearch: 'Buscar título',
  field: 'Buscar título',
  placeholder: 'Buscar cualquier título…',
  focusField: 'Enfocar búsqueda',
  clear: 'Limpiar búsqueda',
  clearWord: 'Limpiar',
  hint: 'Todas las páginas',
}

/** The titles of a genre, page by page. It knows nothing of films or series. */
export function CatalogGenreGridModal<Item extends object>(props: GenreGridProps<Item>) {
  const {title, subtitle, items, readLabel, readCard} = props
  // The cancel function is the effect's cleanup: another list, another readLabel or unmounting
  // drops a task that hasn't run yet. A readLabel made anew at each render would put the task off
  // each time.
  useEffect(
    () => scheduleIdleTask(() => listLabels(items, readLabel), {fallbackDelayMs: 350}).cancel,
    [items, readLabel],
  )
  return (
    <SearchGrid
      title={title || 'Categoría'}
      findItems={query => findByLabel(items, readLabel, query)}
      readKey={props.readKey}
      renderCard={(item, card) => <GridCard {...card} {...readCard(item)} />}
      onItemPress={item => props.onItemPress(item)}
      renderEmpty={query =>
        query ? `No hay títulos que coincidan con “${query}”.` : 'No hay títulos en esta categoría.'
      }
      describeCount={range =>
        [subtitle, describeFound(range, items.length, 'títulos')].filter(Boolean).join(' · ')
      }
      layout={resolveGenreGrid(useShell())}
      texts={texts}
      focusFirstCard
      remoteTurnsAtOnce
      autoFocusSearch={props.autoFocusSearch}
      visible={props.visible}
      isCovered={props.isCovered}
      onClose={props.onClose}
    />
  )
}

/**
 * Keyed by the array itself, so the labels can go when the list does. The key leaves out
 * readLabel, and a change inside the array goes unnoticed: a changed list must come as a new
 * array.
 */
const labelsByItems = new WeakMap<object[], string[]>()

/** Those of 50,000 titles are made once, if possible before the first key. */
function listLabels<Item extends object>(items: Item[], readLabel: (item: Item) => string): string[] {
  const known = labelsByItems.get(items)
  if (known) return known
  const labels = items.map(item => toSearchable(readLabel(item)))
  labelsByItems.set(items, labels)
  return labels
}

function findByLabel<Item extends object>(items: Item[], readLabel: (item: Item) => string, query: string) {
  // Query and labels pass through the same toSearchable, or they wouldn't match. A blank query
  // gives back the very array, uncopied.
  const wanted = toSearchable(query.trim())
  if (!wanted) return items
  const labels = listLabels(items, readLabel)
  return items.filter((_, at) => labels[at].includes(wanted))
}

/**
 * Exclusive upper bounds in rising order, because the first one above the width wins: 719 gives 3
 * columns, 720 gives 4, and 1600 or more falls through to 8.
 */
const columnsByWidth = [
  [720, 3],
  [900, 4],
  [1100, 5],
  [1280, 6],
  [1600, 7],
]

export function resolveGenreGrid(shell: Pick<ShellLayout, 'width' | 'isCompact' | 'isTVLike' | 'tier'>) {
  const isCompact = shell.isCompact && !hasTvRails(shell)
  const gap = isCompact ? 8 : 12
  const width = Math.max(240, shell.width - 32)
  const columns = isCompact ? 3 : (columnsByWidth.find(([below]) => shell.width < below)?.[1] ?? 8)
  // Rounded down so that a row can't outgrow its width: a shell 1000 wide, not compact, leaves
  // 968, takes 5 columns with 4 gaps of 12, and gives cards of 184.
  const cardWidth = Math.floor((width - gap * (columns - 1)) / columns)
  return {width, columns, gap, rowGap: 12, cardWidth} satisfies SearchGridLayout
}

function GridCard({width, hasTVPreferredFocus, onPress, ...card}: SearchGridCard & GenreGridCard) {
  // Stays set for the life of the card, which then passes on an empty address together with the
  // icon.
  const [hasFailed, setHasFailed] = useState(false)
  return (
    <PrimeCarouselCardInner
      aspect="poster"
      width={width}
      height={Math.round(width * 1.5)}
      title={card.primary}
      titleLines={isTvDevice() ? 2 : 1}
      subtitle={card.secondary}
      imageUrl={hasFailed ? '' : card.imageUrl}
      onCoverError={() => setHasFailed(true)}
      iconFallback={card.icon}
      hasTVPreferredFocus={hasTVPreferredFocus}
      onPress={onPress}
    />
  )
}
