/*
 * Edits one live category: its name and the channels it includes. It keeps no copy of the
 * categories; each change builds a new config from the one in its props and hands it to `onEdit`,
 * and the result shows once the parent passes it back. Its only state is the name being typed,
 * which is handed on when the field is left or submitted.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {channelStreamKey} from '../../catalog/channelStreamKey'
import {isChannelInCategory, renameLiveCategory, setChannelInCategory} from '../../catalog/editLiveCategories'
import {
  LIVE_CATEGORY_NAME_MAX,
  type LiveCategoriesConfig,
  type LiveCategory,
} from '../../catalog/liveCategories'
import type {CatalogChannel} from '../../theme/catalogTypes'
import {AppTextInput} from '../../ui/AppTextInput'
import {FieldLabel} from '../../ui/FieldLabel'
import {ActionButton} from './ActionButton'
import {ChannelList} from './ChannelList'
import {ChannelToggleRow} from './ChannelToggleRow'

type CategoryEditorProps = {
  config: LiveCategoriesConfig
  category: LiveCategory
  assignedCount: number
  channels: CatalogChannel[]
  isDisabled: boolean
  onEdit: (config: LiveCategoriesConfig) => void
  onRemove: () => void
}

export function CategoryEditor({
  config,
  category,
  assignedCount,
  channels,
  isDisabled,
  onEdit,
  onRemove,
}: CategoryEditorProps) {
  const {id, name} = category
  // Typed text counts only for the id and name it was typed over. If "Depor" is typed over
  // "Deportes" and another category is then chosen, the pair differs and the field shows the new
  // one's name, with no effect needed to reset it. The same happens once a rename arrives.
  const shownName = `${id}\n${name}`
  const [typed, setTyped] = useState({text: name, over: shownName})
  const text = typed.over === shownName ? typed.text : name
  // Submitting and leaving the field both end up here. A blank name or one that matches the
  // present name apart from outer spaces is not handed on, so the second call does nothing once
  // the first rename has come back.
  const rename = () => {
    const next = text.trim()
    if (next && next !== name.trim()) onEdit(renameLiveCategory(config, id, next))
  }
  const label = 'Nombre visible en la app'

  return (
    <View style={styles.editor}>
      <View style={styles.head}>
        <View style={styles.titles}>
          <Text role="heading" style={styles.title}>
            Editar categoría
          </Text>
          <Text style={styles.muted}>{`${assignedCount} de ${channels.length} canales asignados`}</Text>
        </View>
        <ActionButton look="danger" label="Eliminar categoría" disabled={isDisabled} onPress={onRemove} />
      </View>
      <View>
        <FieldLabel text={label} />
        <AppTextInput
          aria-label={label}
          value={text}
          onChangeText={next => setTyped({text: next, over: shownName})}
          onBlur={rename}
          onSubmitEditing={rename}
          maxLength={LIVE_CATEGORY_NAME_MAX}
          placeholder="Ej. Deportes, Noticias, Infantil"
        />
      </View>
      <View>
        <FieldLabel text="Canales incluidos" />
        <ChannelList
          channels={channels}
          placeholder="Buscar por nombre o categoría M3U…"
          firstCount={140}
          moreCount={140}
          subject={id}
          maxHeight={380}
          initialRows={16}
          drawRow={channel => {
            // The same key serves to look up the channel and to change it, so the switch and the
            // edit speak of the same entry. The list gets the category's id as its subject and so
            // starts over at 140 rows for another category.
            const key = channelStreamKey(channel)
            return (
              <ChannelToggleRow
                channel={channel}
                isOn={isChannelInCategory(config, id, key)}
                onToggle={isOn => onEdit(setChannelInCategory(config, id, key, isOn))}
              />
            )
          }}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  editor: {gap: 16},
  head: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12},
  titles: {flexGrow: 1, gap: 2},
  title: {color: '#0f172a', fontSize: 15, fontWeight: '700'},
  muted: {color: '#64748b', fontSize: 13},
})
