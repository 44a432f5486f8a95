/*
 * Shows a searchable list of channels whose rows the caller draws. The search runs over all the
 * channels, the matches are cut to the present count, and the `FlatList` then draws a window of
 * those. Search text and paging are held here; the footer button raises the count while matches
 * remain.
 */
import {type ReactElement, type ReactNode, useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'
import {channelStreamKey} from '../../catalog/channelStreamKey'
import type {CatalogChannel} from '../../theme/catalogTypes'
import {AppTextInput} from '../../ui/AppTextInput'
import {MovingRows} from '../../ui/console/MovingRows'
import {ActionButton} from './ActionButton'

type ChannelListProps = {
  channels: CatalogChannel[]
  placeholder: string
  /** How many channels are listed at first, and how many each press adds. */
  firstCount: number
  moreCount: number
  /** What the list is about: with another subject it starts over. */
  subject?: string
  maxHeight: number
  initialRows: number
  /** Between the search and the list. */
  describe?: (matchCount: number) => ReactNode
  /**
   * Needs no key of its own, as the list makes one for each row.
   */
  drawRow: (channel: CatalogChannel) => ReactElement
}

/** Thousands of channels within a limited height: only those in sight are drawn. */
export function ChannelList({
  channels,
  placeholder,
  firstCount,
  moreCount,
  subject = '',
  maxHeight,
  initialRows,
  describe,
  drawRow,
}: ChannelListProps) {
  const [text, setText] = useState('')
  // The empty `about` matches nothing, since the real one has a line break in it, so the list
  // begins with `firstCount`.
  const [paging, setPaging] = useState({about: '', count: firstCount})
  // A raised count holds only for the subject and text it was raised under. With steps of 140, one
  // press gives 280; typing a letter drops it to 140, with no reset needed. As the list's key it
  // also makes a new list, scrolled to the top. The search text itself outlives a change of
  // subject.
  const about = `${subject}\n${text}`
  const count = paging.about === about ? paging.count : firstCount
  const matches = findChannels(channels, text)
  return (
    <View style={styles.list}>
      <AppTextInput
        aria-label="Buscar canal"
        value={text}
        onChangeText={setText}
        placeholder={placeholder}
        autoCapitalize="none"
        autoCorrect={false}
      />
      {describe?.(matches.length)}
      <MovingRows>
        <FlatList
          key={about}
          data={matches.slice(0, count)}
          keyExtractor={(channel, index) => channelStreamKey(channel) || `${channel.name || 'ch'}-${index}`}
          renderItem={({item}) => drawRow(item)}
          initialNumToRender={initialRows}
          maxToRenderPerBatch={10}
          windowSize={5}
          nestedScrollEnabled
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={<Text style={styles.empty}>Ningún canal coincide con la búsqueda.</Text>}
          ListFooterComponent={
            matches.length > count ? (
              <ActionButton
                label={`Mostrar más (${count}/${matches.length})`}
                onPress={() => setPaging({about, count: count + moreCount})}
                style={styles.more}
              />
            ) : null
          }
          style={[styles.rows, {maxHeight}]}
        />
      </MovingRows>
    </View>
  )
}

/**
 * Finds the text in the name or the group, whatever the case: " NEWS " finds a channel in the
 * group "World news". A missing name or group counts as empty, and a blank search returns the
 * array as it came.
 */
function findChannels(channels: CatalogChannel[], text: string): CatalogChannel[] {
  const sought = text.trim().toLowerCase()
  if (!sought) return channels
  return channels.filter(({name, groupTitle}) =>
    [name, groupTitle].some(value => (value ?? '').toLowerCase().includes(sought)),
  )
}

const styles = StyleSheet.create({
  list: {gap: 10},
  rows: {borderRadius: 8, borderWidth: 1, borderColor: '#e2e8f0', backgroundColor: '#FFFFFF'},
  empty: {padding: 24, color: '#64748b', fontSize: 14, textAlign: 'center'},
  more: {margin: 12},
})
