/*
 * Filters one list of titles by typed text and shows the matches four to a page. The first control
 * and the letter grid share `query`, while the cinema control has its own. The matches give the
 * number of pages, and the paging hook turns them through `setPage`, by swipe or by the two
 * buttons.
 */
import {useState} from 'react'
import {Animated, Text, View} from 'react-native'
import {ChannelSearchControl} from '../ChannelSearchControl'
import {SearchLetterGrid} from '../SearchLetterGrid'
import {TvButton} from '../TvButton'
import {usePagedSwipeTransition} from '../usePagedSwipeTransition'
import {nameTitle} from './galleryArt'
import {galleryStyles} from './galleryStyles'

/**
 * The number at the end gives a query something more to match: "12" finds just one title. The
 * whole string is also the key of its tile.
 */
const titles = Array.from({length: 28}, (_, number) => `${nameTitle(number)} ${number + 1}`)
const pageSize = 4

/** The three forms of the search over one list, whose pages turn by a swipe. */
export function SearchSection() {
  const [query, setQuery] = useState('')
  const [cinemaQuery, setCinemaQuery] = useState('')
  const [pageIndex, setPage] = useState(0)
  // The cinema field's text wins whenever it holds any, and `query` counts only while that field
  // is empty. With both empty every title matches, which makes 28 titles and 7 pages.
  const found = titles.filter(title =>
    title.toLowerCase().includes((cinemaQuery || query).trim().toLowerCase()),
  )
  const totalPages = Math.ceil(found.length / pageSize)
  // A narrower search can leave the stored index past the end. With index 6 and 5 matches there
  // are 2 pages, so page 1 is shown. With no match this gives 0, not -1, and the label reads "0 /
  // 0".
  const page = Math.min(pageIndex, Math.max(0, totalPages - 1))
  const {swipeHandlers, animatedStyle, goPrev, goNext} = usePagedSwipeTransition({
    pageIndex: page,
    totalPages,
    setPage,
  })

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Búsqueda</Text>
      <ChannelSearchControl showFilterChip channelSearchQuery={query} setChannelSearchQuery={setQuery} />
      <ChannelSearchControl
        showFilterChip
        cinemaStyle
        channelSearchQuery={cinemaQuery}
        setChannelSearchQuery={setCinemaQuery}
      />
      <Animated.View {...swipeHandlers} style={[animatedStyle, galleryStyles.line]}>
        {found.slice(page * pageSize, (page + 1) * pageSize).map(title => (
          <View key={title} style={galleryStyles.tile}>
            <Text style={galleryStyles.tileText}>{title}</Text>
          </View>
        ))}
      </Animated.View>
      <View style={galleryStyles.line}>
        <TvButton onPress={goPrev} disabled={page === 0} style={galleryStyles.tile}>
          <Text style={galleryStyles.tileText}>Anterior</Text>
        </TvButton>
        <Text style={galleryStyles.tileText}>{`${totalPages && page + 1} / ${totalPages}`}</Text>
        <TvButton onPress={goNext} disabled={page >= totalPages - 1} style={galleryStyles.tile}>
          <Text style={galleryStyles.tileText}>Siguiente</Text>
        </TvButton>
      </View>
      <SearchLetterGrid {...{query, setQuery}} placeholder="Buscar canal…" />
    </View>
  )
}
