import {useDeferredValue, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {addLiveCategory, removeLiveCategory} from '../../catalog/editLiveCategories'
import {listLiveCategoryRows} from '../../catalog/groupLiveChannelsByCategory'
import {
  ALL_LIVE_CATEGORY_LABEL,
  bootstrapLiveCategoriesFromChannels,
  clearedLiveCategoriesConfig,
  collectPlaylistCategoryGroups,
  type LiveCategoriesConfig,
  type LiveCategory,
  playlistHasCategories,
  resolvePanelLiveCategoriesConfig,
} from '../../catalog/liveCategories'
import {getSortedLiveChannels} from '../../live/getSortedLiveChannels'
import {MovingRows} from '../../ui/console/MovingRows'
import {useTellUser} from '../../ui/console/serverData'
import {useShell} from '../../ui/shellContext'
import {useMeantPress} from '../../ui/useMeantPress'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {ActionButton} from './ActionButton'
import {CategoryEditor} from './CategoryEditor'
import {CategoryRow} from './CategoryRow'
import {getCategoryMark} from './getCategoryMark'
import {StatCard} from './StatCard'

const sources = {
  saved: 'Guardadas en el panel',
  playlist: 'Detectadas en lista IPTV',
  cleared: 'Solo «Todos los canales»',
  empty: 'Sin categorías',
}

const TAGS = 12

const listOwn = (config: LiveCategoriesConfig) => config.categories.filter(category => !category.system)

/** The rows of Live TV. They are part of the look and saved with it. */
export function PanelLiveCategoriesSection() {
  const {themeForm, patchTheme, temaActual, saveCategories, loading, reading, onCatalogSynced, readCatalog} =
    useLookStore()
  const {tell} = useTellUser()
  // Rows that come now would move under the hand.
  const isOff = loading || reading === 'again'
  const {width} = useShell()
  const [selectedId, setSelectedId] = useState('')
  const {isMeant, noteMove} = useMeantPress()

  const channels = getSortedLiveChannels(temaActual?.channelsCatalog)
  const hasChannels = channels.length > 0
  const hasGroups = playlistHasCategories(channels)
  const groups = collectPlaylistCategoryGroups(channels)
  const {config, source} = resolvePanelLiveCategoriesConfig(themeForm.liveCategories, channels)
  const categories = listOwn(config)
  const active = categories.find(({id}) => id === selectedId) ?? categories[0]
  // Counting 50,000 channels takes longer than a switch may: it shows first.
  const counted = useDeferredValue(config)
  const rows = listLiveCategoryRows(channels, counted)
  /** As viewers have it: what is assigned may be missing from the list. */
  const countChannels = ({id}: LiveCategory) => rows.find(({key}) => key === id)?.channels.length ?? 0

  const edit = (liveCategories: LiveCategoriesConfig) => patchTheme({liveCategories})
  const add = () => {
    if (!isMeant()) return
    noteMove()
    const next = addLiveCategory(config, 'Nueva categoría')
    edit(next)
    setSelectedId(next.categories.at(-1)?.id ?? '')
  }
  const takeFromList = async () => {
    // The list may have been synchronised since the page was opened.
    if (!(await onCatalogSynced())) return tell('Error', 'No se pudo leer la lista IPTV')
    const newest = getSortedLiveChannels(readCatalog())
    if (playlistHasCategories(newest)) edit(bootstrapLiveCategoriesFromChannels(newest))
    setSelectedId('')
  }
  const remove = ({id}: LiveCategory) => {
    if (!isMeant()) return
    noteMove()
    edit(removeLiveCategory(config, id))
    // Without a choice the first one is open.
    if (id === active?.id) setSelectedId('')
    else setSelectedId(active?.id ?? '')
  }

  return (
    <PanelCard
      title="Categorías de TV en vivo"
      help="Organice el catálogo en filas horizontales en la app. «Todos los canales» siempre está visible con el listado completo."
    >
      <View style={styles.content}>
        <View style={styles.stats}>
          <StatCard label="Canales en vivo" value={channels.length} hint="En catálogo actual" />
          <StatCard
            isAccent
            label="Categorías"
            value={categories.length}
            hint={hasGroups ? `${groups.length} en lista IPTV` : 'Solo manual'}
          />
          <StatCard label="Origen" value={sources[source]} hint={describeSource(source, hasGroups)} />
        </View>

        {!hasChannels && (
          <View style={[styles.box, styles.warning]}>
            <Text style={styles.boxTitle}>Sin catálogo sincronizado</Text>
            <Text style={styles.muted}>
              Sincronice primero la lista IPTV en la tarjeta superior para ver canales y categorías
              detectadas.
            </Text>
          </View>
        )}
        {groups.length > 0 && (
          <View style={[styles.box, styles.success]}>
            <Text style={styles.boxTitle}>Categorías detectadas en la lista</Text>
            <View style={styles.tags}>
              {groups.slice(0, TAGS).map(({id, name, channelCount}) => (
                <Text key={id} numberOfLines={1} style={styles.tag}>
                  {`${name} · ${channelCount}`}
                </Text>
              ))}
              {groups.length > TAGS && <Text style={styles.tag}>{`+${groups.length - TAGS} más`}</Text>}
            </View>
          </View>
        )}

        <View style={styles.toolbar}>
          <ActionButton
            label="Actualizar desde lista IPTV"
            disabled={!hasChannels || !hasGroups || isOff}
            onPress={takeFromList}
          />
          <ActionButton
            look="primary"
            label="Nueva categoría"
            disabled={!hasChannels || isOff}
            onPress={add}
          />
          <ActionButton
            label={loading ? 'Guardando…' : 'Guardar cambios'}
            disabled={loading}
            onPress={saveCategories}
          />
        </View>

        <View style={[styles.workspace, width >= 900 && styles.wide]}>
          <MovingRows style={width >= 900 && styles.column}>
            <Text role="heading" style={styles.heading}>
              Categorías
            </Text>
            <CategoryRow
              mark="∞"
              name={ALL_LIVE_CATEGORY_LABEL}
              detail={`Fija · ${channels.length} canales`}
            />
            {categories.map(category => {
              const count = countChannels(category)
              return (
                <CategoryRow
                  key={category.id}
                  mark={getCategoryMark(category.name)}
                  name={category.name}
                  detail={`${count} canal${count === 1 ? '' : 'es'}`}
                  isActive={category === active}
                  isDisabled={isOff}
                  onPress={() => setSelectedId(category.id)}
                  onRemove={() => remove(category)}
                />
              )
            })}
            {hasChannels && categories.length === 0 && (
              <Text style={styles.muted}>
                No hay categorías personalizadas. Importe desde la lista o cree una nueva.
              </Text>
            )}
            {categories.length > 0 && (
              <ActionButton
                look="ghost"
                label="Quitar todas las categorías"
                disabled={isOff}
                onPress={() => edit(clearedLiveCategoriesConfig(hasGroups))}
              />
            )}
          </MovingRows>
          <View style={width >= 900 && styles.editor}>
            {active ? (
              <CategoryEditor
                {...{config, channels}}
                category={active}
                assignedCount={countChannels(active)}
                isDisabled={isOff}
                onEdit={edit}
                onRemove={() => remove(active)}
              />
            ) : (
              <View style={[styles.box, styles.nothing]}>
                <Text role="heading" style={styles.heading}>
                  Seleccione una categoría
                </Text>
                <Text style={styles.muted}>
                  {hasGroups
                    ? 'Elija una categoría de la lista o actualice desde la lista IPTV para asignar canales.'
                    : 'Cree una categoría nueva para empezar a organizar sus canales en la app.'}
                </Text>
                {hasGroups && (
                  <ActionButton
                    label="Traer categorías de la lista"
                    disabled={isOff}
                    onPress={takeFromList}
                  />
                )}
              </View>
            )}
          </View>
        </View>
      </View>
    </PanelCard>
  )
}

function describeSource(source: keyof typeof sources, hasGroups: boolean): string {
  if (source === 'playlist') {
    return 'Se cargaron automáticamente desde su lista. Pulse «Guardar personalización» para conservarlas.'
  }
  if (source === 'saved') {
    return 'Puede renombrar, reordenar asignaciones o volver a importar desde la lista.'
  }
  return hasGroups
    ? 'Su lista trae categorías M3U; pulse «Actualizar desde lista IPTV» para traerlas.'
    : 'Cree categorías manualmente o use una lista con group-title.'
}

const styles = StyleSheet.create({
  content: {gap: 16},
  stats: {flexDirection: 'row', flexWrap: 'wrap', gap: 12},
  box: {gap: 6, padding: 14, borderRadius: 10, borderWidth: 1},
  warning: {borderColor: '#fcd34d', backgroundColor: '#fffbeb'},
  success: {borderColor: '#86efac', backgroundColor: '#ecfdf5'},
  nothing: {
    alignItems: 'flex-start',
    gap: 12,
    padding: 24,
    borderColor: '#d7dee8',
    backgroundColor: '#f8fafc',
  },
  boxTitle: {color: '#0f172a', fontSize: 14, fontWeight: '700'},
  muted: {color: '#64748b', fontSize: 13, lineHeight: 19},
  tags: {flexDirection: 'row', flexWrap: 'wrap', gap: 6},
  tag: {
    maxWidth: '100%',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 999,
    color: '#166534',
    fontSize: 12,
    fontWeight: '600',
    backgroundColor: '#dcfce7',
  },
  toolbar: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  workspace: {gap: 20},
  wide: {flexDirection: 'row', alignItems: 'flex-start'},
  column: {width: 280},
  editor: {flex: 1, minWidth: 0},
  heading: {marginBottom: 8, color: '#0f172a', fontSize: 15, fontWeight: '700'},
})
