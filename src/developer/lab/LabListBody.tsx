/*
 * Shows the inside of one unfolded list: a form for adding a source by hand, the published
 * address, the items, and the export settings with a sample of the resulting address. It keeps no
 * state of its own beyond the guard against double presses; typed text and settings arrive as
 * props and go back through callbacks. Adding is left to the parent, while removing an item
 * changes the shared lab record directly. Addresses of items are masked on screen, but copying the
 * sample hands over the full one.
 */
import {FlatList, Pressable, StyleSheet, Text, View} from 'react-native'
import {maskUrls} from '../../config/maskUrls'
import {DEV_TRANSPORT_MODES} from '../../playback/transportModes'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {AppTextInput} from '../../ui/AppTextInput'
import {CustomButton} from '../../ui/CustomButton'
import {useMeantPress} from '../../ui/useMeantPress'
import {developerTheme, styles} from '../developerTheme'
import {QuietButton} from '../lists/QuietButton'
import {Chip, TransportTag} from './labParts'
import {labRecord} from './labRecord'
import {
  LAB_GROUP,
  type LabList,
  type LabListItem,
  type LabState,
  type ListItemInput,
  removeItemFromList,
} from './labState'
import {buildExportUrl, buildPinnedUrl, readFallbackBase} from './listToM3u'
import {countWorking} from './testedChannels'
import type {TellStatus} from './useLabStatus'

/**
 * The row style and getItemLayout both use this, and they must agree: the list places row 10 at
 * 680 without measuring it, so a row of another height would leave gaps or overlaps while
 * scrolling.
 */
const ROW_HEIGHT = 68

/**
 * The starting values of the form, and by typeof also the type of its fields, so a field added
 * here becomes part of ManualSource.
 */
export const EMPTY_SOURCE = {name: '', url: '', logo: '', groupTitle: LAB_GROUP, transport: 'remux'}
type ManualSource = typeof EMPTY_SOURCE

type LabListBodyProps = {
  list: LabList
  /**
   * Used here only for the number of working channels on the picker's button.
   */
  decisions: LabState['decisions']
  /** What is typed by hand. */
  source: ManualSource
  /**
   * Gets only the fields that change; the parent merges them into the rest.
   */
  onEditSource: (change: Partial<ManualSource>) => void
  onAddItem: (item: ListItemInput) => void
  onPick: () => void
  onPlay: (item: LabListItem) => void
  /**
   * Copies the text and tells the outcome itself: done is the message for success, forMs how long
   * that stays. Callers here needn't wait for it.
   */
  copy: (text: string, done: string, forMs: number) => Promise<void>
  tell: TellStatus
  /** The same for every list. */
  exports: {
    /**
     * These two settings and their setters live in the parent, so that folding one list and
     * opening another keeps them, and copying, saving and publishing use the same values as the
     * sample shown here.
     */
    forceTransport: boolean
    baseUrl: string
    setForceTransport: (isOn: boolean) => void
    setBaseUrl: (text: string) => void
  }
}

export function LabListBody(props: LabListBodyProps) {
  const {list, decisions, source, onEditSource, onAddItem, onPick, onPlay, copy, tell, exports} = props
  const {items, publicUrl} = list
  // The first item serves as a sample of what the export will write under the present settings, so
  // a change of base or switch shows at once. An empty list gives an empty text, which hides the
  // sample.
  const finalUrl = items.length > 0 ? buildExportUrl(items[0], exports) : ''
  const isAbsolute = /^https?:\/\//i.test(finalUrl)
  return (
    <View style={own.body}>
      <ManualSourceFields source={source} edit={onEditSource} onAdd={onAddItem} tell={tell} />
      <CustomButton
        title={`＋ AGREGAR PROBADOS DEL LABORATORIO (${countWorking(decisions)} ✅)`}
        onPress={onPick}
      />
      {publicUrl && (
        <View style={own.public}>
          <Text style={own.publicLabel}>
            🌐 URL PÚBLICA (funciona en cualquier app/reproductor — toque para copiar):
          </Text>
          <Pressable
            role="button"
            aria-label="Copiar URL pública"
            onPress={() => void copy(publicUrl, 'URL pública copiada.', 2500)}
          >
            <Text selectable numberOfLines={2} style={own.address}>
              {publicUrl}
            </Text>
          </Pressable>
          <Text style={styles.hintMuted}>
            Re-publicar (☁ URL) actualiza el contenido sin cambiar la dirección.
          </Text>
        </View>
      )}
      {items.length === 0 ? (
        <Text style={styles.emptyText}>Lista vacía.</Text>
      ) : (
        <FlatList
          data={items}
          keyExtractor={({id}) => id}
          renderItem={({item}) => (
            <ItemRow
              item={item}
              onPlay={() => onPlay(item)}
              onRemove={() => labRecord.change(now => removeItemFromList(now, list.id, item.id))}
            />
          )}
          getItemLayout={(_, index) => ({length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index})}
          initialNumToRender={8}
          windowSize={5}
          nestedScrollEnabled
          style={own.items}
        />
      )}
      <View>
        <AppSwitchRow
          label="Embeber transporte"
          value={exports.forceTransport}
          onValueChange={exports.setForceTransport}
        />
        <Text style={styles.hintMuted}>
          {exports.forceTransport
            ? 'EMBEBER TRANSPORTE: las URLs pasan por el proxy del backend con transcode fijado (zapping rápido, pero dependen del servidor).'
            : 'URL OFICIAL DEL PROVEEDOR (recomendado): cada canal lleva su dirección original — funciona en cualquier app/reproductor sin depender del backend.'}
        </Text>
      </View>
      <View style={own.fields}>
        <Text style={styles.hintMuted}>
          BASE HTTP PARA EL M3U (obligatoria: las URLs deben empezar por http para servir en cualquier
          dispositivo):
        </Text>
        <AppTextInput
          aria-label="Base HTTP para el M3U"
          value={exports.baseUrl}
          onChangeText={exports.setBaseUrl}
          placeholder={readFallbackBase()}
          autoCapitalize="none"
          autoComplete="off"
          autoCorrect={false}
        />
        {finalUrl !== '' && (
          <Pressable
            role="button"
            aria-label="Copiar URL final"
            onPress={() => void copy(finalUrl, 'URL final copiada.', 2500)}
          >
            <Text numberOfLines={2} style={[own.address, !isAbsolute && own.relative]}>
              {/^http/.test(finalUrl) ? '✓ ' : '⚠ NO ABSOLUTA: '}
              {maskUrls(finalUrl)}
            </Text>
          </Pressable>
        )}
      </View>
    </View>
  )
}

/**
 * Source and tell keep the types they have in the parent's props, so the two can't drift apart.
 */
type ManualSourceProps = Pick<LabListBodyProps, 'source' | 'tell'> & {
  edit: (change: Partial<ManualSource>) => void
  onAdd: (item: ListItemInput) => void
}

/**
 * All fields are controlled by the source passed in. The name, group and logo may stay blank as
 * far as this form is concerned; only the address is asked for.
 */
function ManualSourceFields({source, edit, onAdd, tell}: ManualSourceProps) {
  const {name, url, logo, groupTitle, transport} = source
  const {isMeant, noteMove} = useMeantPress()
  // Serves both the button and the enter key in the address field. The first press adds and
  // empties the address, so a quick second one finds it blank; isMeant tells that case from a
  // press that was really made without an address.
  const add = () => {
    // Who pressed twice has added it already.
    if (!url.trim() && !isMeant()) return
    // Reached with a blank address only when the press was meant, so here the user is told what is
    // missing.
    if (!url.trim()) return tell('Escriba la URL de la fuente.')
    // Marks that an add has just happened, which isMeant, from the same hook, goes by at the next
    // press. It is reached only with an address, so a refused press doesn't count as one.
    noteMove()
    // The name is overridden after the spread, so a name of blanks only, such as "  ", becomes
    // "Fuente manual". Group and transport go along as they stand in the form.
    onAdd({...source, name: name.trim() || 'Fuente manual'})
    // Group and transport are left as they are, so several sources for the same group can be
    // entered one after another.
    edit({url: '', name: '', logo: ''})
  }
  return (
    <View style={own.fields}>
      <Text style={styles.groupHeading}>AGREGAR FUENTE MANUAL:</Text>
      <View style={own.row}>
        <AppTextInput
          value={name}
          onChangeText={text => edit({name: text})}
          placeholder="Nombre"
          style={own.field}
        />
        <AppTextInput
          value={groupTitle}
          onChangeText={text => edit({groupTitle: text})}
          placeholder="Grupo"
          style={own.field}
        />
      </View>
      <AppTextInput
        value={url}
        onChangeText={text => edit({url: text})}
        onSubmitEditing={add}
        placeholder="http://... URL oficial del canal"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <AppTextInput
        value={logo}
        onChangeText={text => edit({logo: text})}
        placeholder="URL del logo (opcional)"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <Text style={styles.hintMuted}>TRANSPORTE:</Text>
      <View style={own.chips}>
        {DEV_TRANSPORT_MODES.filter(({id}) => id !== 'auto').map(({id, label}) => (
          <Chip key={id} label={label} active={id === transport} onPress={() => edit({transport: id})} />
        ))}
      </View>
      <CustomButton title="+ AGREGAR" variant="green" onPress={add} />
    </View>
  )
}

/**
 * The row gets its actions ready made, bound to its item, and needs to know neither the list nor
 * the record.
 */
type ItemRowProps = {item: LabListItem; onPlay: () => void; onRemove: () => void}

/**
 * Name and address are each held to one line, since the row's height is fixed. The address shown
 * is the one with the transport pinned, or the item's own if there is none, and it is masked
 * either way.
 */
function ItemRow({item, onPlay, onRemove}: ItemRowProps) {
  return (
    <View role="listitem" aria-label={item.name} style={own.item}>
      <View style={own.facts}>
        <View style={own.names}>
          <Text numberOfLines={1} style={own.name}>
            {item.name}
          </Text>
          <TransportTag transport={item.transport} />
        </View>
        <Text numberOfLines={1} style={styles.lineMuted}>
          {maskUrls(buildPinnedUrl(item) || item.url)}
        </Text>
      </View>
      <View style={own.buttons}>
        <QuietButton title="▶" label={`Probar ${item.name}`} onPress={onPlay} />
        <QuietButton title="✕" label={`Quitar ${item.name}`} onPress={onRemove} />
      </View>
    </View>
  )
}

/**
 * With a maximum of 420 the item list shows about six rows of 68 at a time, which the eight
 * rendered at first cover; longer lists scroll inside the card. In a row, name may shrink and
 * facts has a minimum width of 0, so a long name is cut short and doesn't push the transport tag
 * or the buttons out.
 */
const own = StyleSheet.create({
  body: {gap: 14},
  fields: {gap: 8},
  row: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  field: {flexGrow: 1, flexBasis: 160, width: 'auto', minWidth: 0},
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  public: {
    gap: 6,
    padding: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#a7f3d0',
    backgroundColor: '#ecfdf5',
  },
  publicLabel: {color: developerTheme.accentInk, fontSize: 12, lineHeight: 17, fontWeight: '700'},
  address: {color: '#15803d', fontFamily: 'monospace', fontSize: 12, lineHeight: 18},
  relative: {color: developerTheme.danger},
  items: {maxHeight: 420},
  item: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderBottomWidth: 1,
    borderBottomColor: '#f1f5f9',
  },
  buttons: {flexDirection: 'row', gap: 8},
  facts: {flex: 1, minWidth: 0, gap: 4},
  names: {flexDirection: 'row', alignItems: 'center', gap: 8},
  name: {flexShrink: 1, color: developerTheme.text, fontSize: 14, fontWeight: '600'},
})
