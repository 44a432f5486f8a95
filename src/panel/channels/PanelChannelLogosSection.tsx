import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text} from 'react-native'
import {channelStreamKey} from '../../catalog/channelStreamKey'
import {readErrorMessage} from '../../config/readErrorMessage'
import {getSortedLiveChannels} from '../../live/getSortedLiveChannels'
import type {CatalogChannel} from '../../theme/catalogTypes'
import {appAlert} from '../../ui/appAlert'
import {useTellUser} from '../../ui/console/serverData'
import {useShell} from '../../ui/shellContext'
import {type ChannelLogoUpdate, updateChannelLogos} from '../companyOperations'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {usePanel} from '../panelContext'
import {ChannelList} from './ChannelList'
import {ChannelLogoRow} from './ChannelLogoRow'
import {
  describeUnremoved,
  dropSentLogos,
  followChannels,
  type LogoEdits,
  listLogoUpdates,
  listSavedLogos,
  listUnremovedLogos,
} from './logoEdits'

const FAILURE = 'No se pudieron guardar las portadas'

/** Logos of the company's own, which survive each synchronisation of its list. */
export function PanelChannelLogosSection() {
  const {companyKey} = usePanel()
  const {temaActual, loading, onCatalogSynced, readCatalog} = useLookStore()
  const {width} = useShell()
  const [edits, setEdits] = useState<LogoEdits>({})
  // Saved, but the catalog couldn't be read again: they stand over the one that shows the former logos.
  const [unread, setUnread] = useState<{logos: LogoEdits; over: unknown}>({logos: {}, over: null})
  const savedLogos = unread.over === temaActual?.channelsCatalog ? unread.logos : {}
  const [isSaving, setIsSaving] = useState(false)
  const {tell} = useTellUser()
  const [feedback, setFeedback] = useState<{text: string; isError: boolean} | null>(null)

  const channels = getSortedLiveChannels(temaActual?.channelsCatalog)
  const [shownChannels, setShownChannels] = useState(channels)
  if (channels !== shownChannels) {
    setShownChannels(channels)
    setEdits(followChannels(edits, shownChannels, channels))
  }
  // What was typed for a channel that the list no longer has doesn't count.
  const updates = listLogoUpdates(channels, edits)
  const pending = updates.length
  const change = (key: string, logo: string) => {
    if (!key) return
    setEdits(now => ({...now, [key]: logo.trim()}))
    setFeedback(null)
  }

  const save = async () => {
    if (!companyKey) {
      appAlert('Empresa no identificada', 'Cierre sesión y vuelva a entrar al panel.')
      return
    }
    setIsSaving(true)
    setFeedback(null)
    const answer = await sendLogos(companyKey, updates)
    if (answer.isError) {
      setFeedback(answer)
      tell('Error', answer.text)
      setIsSaving(false)
      return
    }
    // Whether an emptied logo is gone, or a channel still has that address, only the newest catalog says.
    const isClear = answer.savedCount >= pending && updates.every(({logoUrl}) => logoUrl)
    if (isClear) tellSaved(answer.text)
    const newest = (await onCatalogSynced()) ? getSortedLiveChannels(readCatalog()) : null
    const saved = listSavedLogos(updates, answer.savedCount, newest)
    const unsavedCount = updates.filter(update => !(channelStreamKey(update) in saved)).length
    if (unsavedCount) tellUnsaved(unsavedCount)
    else if (!isClear) tellSaved(answer.text, listUnremovedLogos(updates, channels, newest ?? []))
    if (!newest) setUnread({logos: {...savedLogos, ...saved}, over: temaActual?.channelsCatalog})
    setEdits(now => dropSentLogos(now, saved))
    setIsSaving(false)
  }
  const tellUnsaved = (count: number) => {
    const text = `La lista IPTV había cambiado: ${count} de ${pending} portada(s) no se guardaron. Revise las que siguen pendientes y vuelva a guardar.`
    setFeedback({text, isError: true})
    tell('Portadas sin guardar', text)
  }
  const tellSaved = (text: string, unremoved: CatalogChannel[] = []) => {
    const note = describeUnremoved(unremoved)
    if (note && unremoved.length === pending) {
      setFeedback({text: note, isError: true})
      tell('Logo de la lista IPTV', note)
      return
    }
    setFeedback({text: note ? `Portadas guardadas. ${note}` : text || 'Portadas guardadas', isError: false})
    tell('Portadas guardadas', note || text || 'Los logos de canal se actualizaron correctamente.')
  }
  const isOff = isSaving || loading || !pending

  return (
    <PanelCard
      title="Portadas de canales (logos)"
      help="Asigne el logo de cada canal en vivo pegando una URL https (recomendado). También puede subir imagen. Las portadas personalizadas se conservan al sincronizar la lista IPTV. En Developer → Listas M3U puede reutilizar un catálogo global por nombre de canal."
    >
      {channels.length === 0 ? (
        <Text style={styles.muted}>
          No hay canales en vivo en el catálogo. Configure la lista IPTV arriba y pulse «Sincronizar canales».
        </Text>
      ) : (
        <>
          <ChannelList
            channels={channels}
            placeholder="Buscar canal o categoría…"
            firstCount={90}
            moreCount={100}
            maxHeight={width >= 900 ? 520 : 420}
            initialRows={10}
            describe={matchCount => (
              <>
                <Text style={styles.muted}>
                  {`${matchCount} de ${channels.length} canales`}
                  {pending > 0 && ` · ${pending} cambio(s) pendiente(s)`}
                </Text>
                {feedback && (
                  <Text
                    role={feedback.isError ? 'alert' : 'status'}
                    style={[styles.feedback, feedback.isError && styles.error]}
                  >
                    {feedback.text}
                  </Text>
                )}
              </>
            )}
            drawRow={channel => {
              const key = channelStreamKey(channel)
              return (
                <ChannelLogoRow
                  channel={channel}
                  draftLogo={edits[key] ?? savedLogos[key]}
                  onLogoChange={logo => change(key, logo)}
                />
              )
            }}
          />
          <Pressable
            role="button"
            aria-label="Guardar portadas"
            disabled={isOff}
            onPress={save}
            style={({pressed}) => [styles.save, (pressed || isOff) && styles.dimmed]}
          >
            {isSaving ? (
              <ActivityIndicator color="#FFFFFF" />
            ) : (
              <Text style={styles.saveText}>
                {pending ? `Guardar ${pending} portada(s)` : 'Guardar portadas'}
              </Text>
            )}
          </Pressable>
        </>
      )}
    </PanelCard>
  )
}

async function sendLogos(companyKey: string, updates: ChannelLogoUpdate[]) {
  try {
    const {ok, message, updatedCount} = await updateChannelLogos(companyKey, updates)
    return {text: message || (ok ? '' : FAILURE), isError: !ok, savedCount: updatedCount}
  } catch (error) {
    return {text: readErrorMessage(error, FAILURE), isError: true, savedCount: 0}
  }
}

const styles = StyleSheet.create({
  muted: {color: '#64748b', fontSize: 13, lineHeight: 19},
  feedback: {padding: 12, borderRadius: 8, color: '#166534', fontSize: 14, backgroundColor: '#dcfce7'},
  error: {color: '#b91c1c', backgroundColor: '#fef2f2'},
  save: {
    alignSelf: 'flex-end',
    minWidth: 170,
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 14,
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: '#1B8E5A',
  },
  saveText: {color: '#FFFFFF', fontSize: 14, fontWeight: '700'},
  dimmed: {opacity: 0.55},
})
