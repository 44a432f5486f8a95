/*
 * Lets the user tick tested channels in a modal and hand them over to one list. The outer
 * component turns decisions and companies into sorted rows; the inner one narrows these in two
 * steps, first by list and verdict filter, then by the search text, and draws what is left.
 * Filter, search text and ticks live in the inner component and are gone once it unmounts. Nothing
 * is saved here: the chosen rows go to the parent through onAdd.
 */
import {useDeferredValue, useState} from 'react'
import {FlatList, Pressable, StyleSheet, Text, View} from 'react-native'
import {AppTextInput} from '../../ui/AppTextInput'
import {CustomButton} from '../../ui/CustomButton'
import {MovingRows} from '../../ui/console/MovingRows'
import type {Client} from '../api/companies'
import {developerTheme, styles} from '../developerTheme'
import {IptvModalShell} from '../lists/IptvModalShell'
import {Chip, Tag, TransportTag} from './labParts'
import type {LabList, LabState} from './labState'
import {listTestedChannels, offerChannels, searchChannels, type TestedChannelRow} from './testedChannels'

/**
 * Used both for the row's style and for getItemLayout, which tells the list where a row lies
 * without measuring it: row 10 starts at 640. The two must stay equal, or scrolling would land on
 * the wrong rows.
 */
const ROW_HEIGHT = 64

type PickerProps = {
  list: LabList
  /**
   * The rows come in the order in which they are displayed, not in the order of ticking.
   */
  onAdd: (chosen: readonly TestedChannelRow[]) => void
  onClose: () => void
}

type TestedChannelsPickerProps = PickerProps & {
  decisions: LabState['decisions']
  companies: readonly Client[]
}

/** Offers every channel that was tested, of whatever company. */
export function TestedChannelsPicker({decisions, companies, ...props}: TestedChannelsPickerProps) {
  // Sorted here, so that a key stroke in the search doesn't sort them again.
  return <Picker {...props} rows={listTestedChannels(decisions, companies)} />
}

function Picker({list, rows, onAdd, onClose}: PickerProps & {rows: readonly TestedChannelRow[]}) {
  // Opens with the channels that work; those marked as failing appear only after switching to
  // "all".
  const [filter, setFilter] = useState<'ok' | 'all'>('ok')
  const [search, setSearch] = useState('')
  // Holds row keys, not rows or indexes, so a tick stays with its channel when filtering or
  // searching moves the rows around.
  const [selected, setSelected] = useState<ReadonlySet<string>>(new Set())
  // The input shows each key stroke at once, while the list may follow a moment later with the
  // deferred text, so typing stays smooth with many rows.
  const sought = useDeferredValue(search)
  // Apart from the search, so that a key stroke doesn't work them out again.
  const untaken = offerChannels(rows, list, filter)
  const offered = searchChannels(untaken, sought)
  // Counted over all rows, before list, filter and search are applied. The numbers on the two
  // chips therefore stay put while typing and may be higher than the count in the foot.
  const workingCount = rows.filter(({verdict}) => verdict === 'ok').length

  const toggle = (key: string) =>
    setSelected(now => {
      // React compares state by identity, so the set is copied instead of changed in place; the
      // list, too, sees new ticks through extraData.
      const next = new Set(now)
      // Set.delete tells whether the key was there, which makes one call both test and removal.
      // With {a} ticked, toggling a leaves {}, while toggling b gives {a, b}.
      if (!next.delete(key)) next.add(key)
      return next
    })

  return (
    <IptvModalShell
      isEditor
      isLoading={false}
      title={`AGREGAR PROBADOS A: ${list.name}`}
      closeTitle="✕ CERRAR"
      onClose={onClose}
      foot={
        <>
          <Text style={[styles.lineMuted, own.count]}>
            {selected.size} seleccionado(s) · {offered.length} en la lista
          </Text>
          <CustomButton
            title="＋ AGREGAR A LA LISTA"
            variant="green"
            disabled={selected.size === 0}
            onPress={() => onAdd(offered.filter(({key}) => selected.has(key)))}
          />
        </>
      }
    >
      <View style={styles.toolbarRow}>
        <Chip
          label={`✅ FUNCIONAN (${workingCount})`}
          active={filter === 'ok'}
          tone="#15803d"
          onPress={() => setFilter('ok')}
        />
        <Chip
          label={`TODOS LOS PROBADOS (${rows.length})`}
          active={filter === 'all'}
          onPress={() => setFilter('all')}
        />
      </View>
      <AppTextInput
        value={search}
        onChangeText={setSearch}
        placeholder="Buscar por nombre, empresa o URL…"
        autoCapitalize="none"
        autoCorrect={false}
      />
      {offered.length === 0 && (
        <Text style={styles.emptyText}>
          No hay canales probados que coincidan. Pruebe canales en el paso 2 y marque FUNCIONA ASÍ.
        </Text>
      )}
      <MovingRows>
        <FlatList
          data={offered}
          keyExtractor={({key}) => key}
          extraData={selected}
          renderItem={({item}) => (
            <OfferedRow row={item} isSelected={selected.has(item.key)} onPress={() => toggle(item.key)} />
          )}
          getItemLayout={(_, index) => ({length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index})}
          initialNumToRender={8}
          windowSize={5}
          nestedScrollEnabled
          style={own.rows}
        />
      </MovingRows>
    </IptvModalShell>
  )
}

type OfferedRowProps = {row: TestedChannelRow; isSelected: boolean; onPress: () => void}

/**
 * One row that acts as a checkbox as a whole. The box inside is only drawn, so assistive
 * technology gets the state from aria-checked and the channel's name as label. Any verdict other
 * than "ok" is tagged as failing.
 */
function OfferedRow({row, isSelected, onPress}: OfferedRowProps) {
  const {name, companyName, transport, verdict} = row
  return (
    <Pressable
      role="checkbox"
      aria-checked={isSelected}
      aria-label={name}
      onPress={onPress}
      style={[own.row, isSelected && own.selected]}
    >
      <View style={[own.box, isSelected && own.ticked]}>
        <Text style={own.tick}>{isSelected ? '✓' : ''}</Text>
      </View>
      <View style={own.facts}>
        <Text numberOfLines={1} style={own.name}>
          {name}
        </Text>
        <View style={own.tags}>
          <Tag text={companyName} color="#334155" backgroundColor="#e2e8f0" />
          <TransportTag transport={transport} />
          {verdict === 'ok' ? (
            <Tag text="FUNCIONA" color="#166534" backgroundColor="#dcfce7" />
          ) : (
            <Tag text="NO VA" color="#991b1b" backgroundColor="#fee2e2" />
          )}
        </View>
      </View>
    </Pressable>
  )
}

/**
 * The list is at most 380 high, which shows about six rows of 64, so the eight rendered at first
 * fill it. Names are cut to one line and overflowing tags are clipped, because a row can't grow
 * beyond its fixed height.
 */
const own = StyleSheet.create({
  count: {flexGrow: 1},
  rows: {maxHeight: 380},
  row: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 8,
    borderBottomWidth: 1,
    borderBottomColor: '#f1f5f9',
  },
  selected: {backgroundColor: '#f0fdfa'},
  box: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    borderWidth: 2,
    borderColor: '#94a3b8',
  },
  ticked: {borderColor: developerTheme.accent, backgroundColor: developerTheme.accent},
  tick: {color: '#FFFFFF', fontSize: 14, lineHeight: 18, fontWeight: '800'},
  facts: {flex: 1, minWidth: 0, gap: 4},
  name: {color: developerTheme.text, fontSize: 14, fontWeight: '600'},
  tags: {flexDirection: 'row', gap: 6, overflow: 'hidden'},
})
