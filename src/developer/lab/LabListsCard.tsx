/*
 * Manages the operator's playlists: creates and deletes them, unfolds one at a time, fills them
 * from tested channels, and turns them into M3U text to copy, save or publish. Lists and decisions
 * arrive from the lab record as props, and changes go back through labRecord.change, whose
 * callback works on the state current at that moment. The form's text, the export settings and the
 * picker's target are held here for all lists together. Outcomes are reported through tell.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {copyText} from '../../platform/copyText'
import {isBrowser} from '../../platform/device'
import {saveTextFile} from '../../platform/saveTextFile'
import {askFirst} from '../../ui/askFirst'
import {EntryLine} from '../../ui/console/EntryLine'
import {MovingRows} from '../../ui/console/MovingRows'
import {SectionCard} from '../../ui/SectionCard'
import {useMeantPress} from '../../ui/useMeantPress'
import type {Client} from '../api/companies'
import {uploadDeveloperLabList} from '../api/operations'
import {developerSurfaceSoft, styles} from '../developerTheme'
import {QuietButton} from '../lists/QuietButton'
import {EMPTY_SOURCE, LabListBody} from './LabListBody'
import {labRecord} from './labRecord'
import {
  addItemsToList,
  createList,
  deleteList,
  type LabList,
  type LabListItem,
  type LabState,
  type ListItemInput,
  setListPublicUrl,
} from './labState'
import {chooseExportBase, listToM3u, readFallbackBase} from './listToM3u'
import {TestedChannelsPicker} from './TestedChannelsPicker'
import type {TestedChannelRow} from './testedChannels'
import type {TellStatus} from './useLabStatus'

type LabListsCardProps = {
  state: LabState
  companies: readonly Client[]
  openListId: string
  onOpenList: (listId: string) => void
  onAddItem: (listId: string, item: ListItemInput) => void
  onPlay: (item: LabListItem) => void
  tell: TellStatus
}

/** The operator's own playlists: put together, copied, saved, published. */
export function LabListsCard(props: LabListsCardProps) {
  const {state, companies, openListId, onOpenList, onAddItem, onPlay, tell} = props
  const {lists} = state
  const [newName, setNewName] = useState('')
  // Here, since a list that is folded takes its fields along.
  const [source, setSource] = useState(EMPTY_SOURCE)
  // Null means that nothing has been typed since the card was mounted. An emptied field is an
  // empty text, which counts as typed.
  const [typedBase, setTypedBase] = useState<string | null>(null)
  const [forceTransport, setForceTransport] = useState(false)
  // One flag for all lists: while one is being published, the publish buttons of the others are
  // off as well.
  const [isPublishing, setIsPublishing] = useState(false)
  const [pickingId, setPickingId] = useState('')
  // Looked up by id on each render, so the picker sees the list's present items and goes away by
  // itself if the list is deleted.
  const picking = lists.find(({id}) => id === pickingId)
  // The ?? lets even an empty typed text win, so clearing the field doesn't bring the stored or
  // fallback base back under the user's hands.
  const baseUrl = typedBase ?? chooseExportBase(state.baseUrl, readFallbackBase())
  // Copy, save, publish and the sample address in the open list all use this one object, so they
  // agree on base and transport.
  const options = {forceTransport, baseUrl}

  const {isMeant, noteMove} = useMeantPress()
  const create = () => {
    // Who pressed twice has created it already.
    if (!newName.trim() && !isMeant()) return
    // Answers either a list or the reason why there is none. Nothing is stored yet at this point,
    // so a refusal needs no undoing and the typed name stays in the field.
    const {list, error} = createList(state, newName)
    if (!list) return tell(error)
    noteMove()
    // Appends to the lists of the current state rather than to those of this render, so a change
    // made in between isn't lost.
    labRecord.change(now => ({...now, lists: [...now.lists, list]}))
    setNewName('')
    onOpenList(list.id)
    tell(`Lista "${list.name}" creada.`, 3000)
  }

  // A refused copy is an outcome to tell, not an error to throw: copyText answers whether it
  // worked, and either way the user gets a message.
  const copy = async (text: string, done: string, forMs: number) =>
    (await copyText(text))
      ? tell(done, forMs)
      : tell('No se pudo copiar: el portapapeles no lo permitió.', 5000)

  // In a browser the list becomes a file, elsewhere the text goes to the clipboard. Each run of
  // characters outside a-z, 0-9, _ and - turns into one hyphen, so "Canales HD estables" is saved
  // as "canales-hd-estables.m3u"; only an empty name gives "lista".
  const save = (list: LabList) => {
    const text = listToM3u(list, options)
    const stem = list.name.toLowerCase().replace(/[^a-z0-9_-]+/g, '-') || 'lista'
    return isBrowser ? saveTextFile(`${stem}.m3u`, text, 'audio/x-mpegurl') : copyText(text)
  }

  // An empty list goes at once, since nothing is lost with it. Otherwise the deletion waits for
  // the answer, and then works by id on the state of that moment, not on the one the question was
  // asked about.
  const remove = ({id, name, items}: LabList) => {
    const act = () => labRecord.change(now => deleteList(now, id))
    if (items.length === 0) return act()
    const question = `¿Eliminar la lista «${name}» con ${items.length} canal(es)? Esta acción no se puede deshacer.`
    askFirst('Eliminar lista', question, 'Eliminar', act)
  }

  // The M3U text is built before the upload starts, so edits made meanwhile aren't part of it.
  // publishList answers a failed upload with a message instead of throwing, so the flag is cleared
  // in that case too.
  const publish = async (list: LabList) => {
    setIsPublishing(true)
    const {text, forMs} = await publishList(list, listToM3u(list, options))
    setIsPublishing(false)
    tell(text, forMs)
  }

  // Turns the picked rows into list items, with the company's name as the group. Only a transport
  // that was judged "ok" is kept: a row that failed on "remux" goes in as "auto".
  const addTested = (list: LabList, chosen: readonly TestedChannelRow[]) => {
    const items = chosen.map(({name, url, logo, companyName, transport, verdict}) => ({
      ...{name, url, logo},
      groupTitle: companyName,
      transport: verdict === 'ok' ? transport : 'auto',
    }))
    labRecord.change(now => addItemsToList(now, list.id, items))
    setPickingId('')
    onOpenList(list.id)
    tell(
      items.length > 0
        ? `${items.length} canal(es) agregados a "${list.name}".`
        : 'Seleccione al menos un canal.',
      3500,
    )
  }

  return (
    <SectionCard title="Paso 3: mis listas (se guardan en este navegador)">
      <EntryLine
        value={newName}
        onChangeText={setNewName}
        placeholder="Nombre de nueva lista (ej: Canales HD estables)..."
        action="+ CREAR"
        variant="green"
        onEnter={create}
      />
      {lists.length === 0 && (
        <Text style={styles.emptyText}>
          Sin listas aún. Cree una y añada canales probados o fuentes manuales.
        </Text>
      )}
      <MovingRows>
        {lists.map(list => {
          // Only one id is held as open, so unfolding a list folds the one before it. Pressing the
          // open list's title sends an empty id, which matches none.
          const isOpen = list.id === openListId
          return (
            <View key={list.id} role="group" aria-label={list.name} style={[developerSurfaceSoft, own.list]}>
              <View style={own.head}>
                <Pressable
                  role="button"
                  aria-label={list.name}
                  aria-expanded={isOpen}
                  onPress={() => onOpenList(isOpen ? '' : list.id)}
                  style={own.title}
                >
                  <Text numberOfLines={2} style={styles.clientName}>
                    {isOpen ? '▼' : '▸'} {list.name}
                  </Text>
                  <Text style={styles.lineMuted}>{list.items.length} canal(es)</Text>
                </Pressable>
                <View style={[styles.itemActions, {flexShrink: 1}]}>
                  <QuietButton
                    title={isPublishing ? '⏳...' : '☁ URL'}
                    isOff={isPublishing}
                    onPress={() => void publish(list)}
                  />
                  <QuietButton title="⬇ .M3U" onPress={() => void save(list)} />
                  <QuietButton
                    title="COPIAR"
                    onPress={() => void copy(listToM3u(list, options), 'M3U copiado al portapapeles.', 3000)}
                  />
                  <QuietButton title="BORRAR" onPress={() => remove(list)} />
                </View>
              </View>
              {isOpen && (
                <LabListBody
                  list={list}
                  decisions={state.decisions}
                  source={source}
                  onEditSource={change => setSource(now => ({...now, ...change}))}
                  onAddItem={item => onAddItem(list.id, item)}
                  onPick={() => setPickingId(list.id)}
                  onPlay={onPlay}
                  copy={copy}
                  tell={tell}
                  exports={{
                    ...options,
                    setForceTransport,
                    // The text goes to two places: the local state shows it exactly as typed, and
                    // the record keeps it for the next time the card is mounted.
                    setBaseUrl: text => {
                      setTypedBase(text)
                      labRecord.change(now => ({...now, baseUrl: text}))
                    },
                  }}
                />
              )}
            </View>
          )
        })}
      </MovingRows>
      {picking && (
        <TestedChannelsPicker
          list={picking}
          decisions={state.decisions}
          companies={companies}
          onAdd={chosen => addTested(picking, chosen)}
          onClose={() => setPickingId('')}
        />
      )}
    </SectionCard>
  )
}

/** Answers what came of it. */
async function publishList({id, name}: LabList, m3u: string) {
  // Declared outside the try so that only the upload and the check of its answer are covered by
  // the catch.
  let url: string
  try {
    url = await uploadDeveloperLabList(name, m3u)
    // Without an address nobody can load it.
    if (!url) throw new Error()
  } catch (error) {
    // An upload that failed and one that brought no address both end here, before the record is
    // touched, so a public address from an earlier publishing stays on the list.
    return {text: readErrorMessage(error, 'No se pudo publicar la lista.'), forMs: 5000}
  }
  // Only id and address are handed on, and the list is found again in the current state, since it
  // may have been edited during the upload.
  labRecord.change(now => setListPublicUrl(now, id, url))
  // Copying is an extra: if it is refused the list is still published, and only the words "(URL
  // copiada)" are left out.
  const copied = (await copyText(url)) ? ' (URL copiada)' : ''
  return {text: `Lista publicada: ${url}${copied}. Cárguela en cualquier app o reproductor.`, forMs: 6000}
}

/**
 * The title asks for 200 and the head may wrap, so on a narrow screen the buttons move below the
 * name instead of squeezing it.
 */
const own = StyleSheet.create({
  list: {gap: 14, marginTop: 14, padding: 14},
  head: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10},
  title: {flexGrow: 1, flexShrink: 1, flexBasis: 200, gap: 2},
})
