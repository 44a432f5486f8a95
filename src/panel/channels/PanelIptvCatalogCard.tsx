import {useEffect, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {isLostChange} from '../../config/lostChanges'
import {readErrorMessage} from '../../config/readErrorMessage'
import {spanishApiMessage} from '../../config/spanishApiMessage'
import {AppTextInput} from '../../ui/AppTextInput'
import {CustomButton} from '../../ui/CustomButton'
import {useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'
import {FieldNote} from '../../ui/form/FieldNote'
import {pickChanges} from '../../ui/form/pickChanges'
import {syncPanelTvSources, updatePanelChannelIntegration} from '../companyOperations'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {usePanel, usePanelStyles} from '../panelContext'
import {
  countCatalog,
  formatLookTime,
  type IptvSources,
  listChangedSources,
  looksLikeOneChannel,
  normalizeDraftFromCompany,
} from './iptvSources'

const fields: {name: keyof IptvSources; label: string; hint: string; placeholder: string}[] = [
  {
    name: 'iptvPlaylistUrl',
    label: 'URL de la lista IPTV',
    hint: 'URL de la lista IPTV (cualquier formato). El sistema la reconoce al sincronizar. Ejemplo Xtream: http://HOST:8080/get.php?username=USER&password=PASS&type=m3u_plus&output=hls',
    placeholder: 'https://…/get.php?username=…&password=…&type=m3u_plus&output=hls',
  },
  {
    name: 'channelLogosUrl',
    label: 'URL de logos de canales',
    hint: 'URL de logos de canales (opcional). Lista M3U con tvg-logo, o el get.php?type=m3u_plus del proveedor si solo sirve para iconos. Si también trae portadas de películas se usan; si no, la app sigue con TMDB (imagedb).',
    placeholder: 'https://…/get.php?username=…&password=…&type=m3u_plus',
  },
  {
    name: 'epgUrl',
    label: 'URL del EPG',
    hint: 'URL del EPG / guía (XMLTV, opcional). No ponga aquí la lista get.php — eso va arriba o en logos.',
    placeholder: 'https://…/xmltv.php?username=…&password=…',
  },
]

const names = fields.map(({name}) => name)
const NOBODY = 'No se identificó la empresa. Cierre sesión y vuelva a entrar al panel.'

const TITLE = 'Lista IPTV de la empresa'

type Message = {text: string; isGood?: boolean}

/** Where the company's channels come from. */
export function PanelIptvCatalogCard() {
  const {company, companyKey, onCompanyUpdated} = usePanel()
  const {onCatalogSynced} = useLookStore()
  const [typed, setTyped] = useState<Partial<IptvSources>>({})
  const [running, setRunning] = useState<'save' | 'sync' | null>(null)
  const [message, setMessage] = useState<Message | null>(null)
  const {tell} = useTellUser()
  const isHere = useIsHere()

  const saved = normalizeDraftFromCompany(company)
  const sources = {...saved, ...typed}
  const isDirty = names.some(name => sources[name] !== saved[name])

  const run = async (kind: 'save' | 'sync', task: () => Promise<Message>, failure: string) => {
    setRunning(kind)
    setMessage(null)
    const outcome = await task().catch(
      (error): Message => ({text: spanishApiMessage(readErrorMessage(error, failure))}),
    )
    setMessage(outcome)
    setRunning(null)
    if (!isHere()) tell(outcome.isGood ? TITLE : 'Error', outcome.text)
  }

  const save = () => {
    if (!Number(company.id)) return setMessage({text: NOBODY})
    if (!sources.iptvPlaylistUrl.trim()) return setMessage({text: 'Indique la URL de la lista IPTV.'})
    const send = async () => {
      const answer = await updatePanelChannelIntegration({
        ...listChangedSources(company, sources),
        id: Number(company.id),
      })
      if (!answer) throw new Error('No se pudo guardar la URL de la lista.')
      onCompanyUpdated(answer)
      // What was typed meanwhile stays.
      setTyped(now => pickChanges(sources, now))
      return {
        text: 'URLs guardadas. Pulse «Sincronizar lista IPTV» para importar canales y aplicar logos.',
        isGood: true,
      }
    }
    void run('save', send, 'No se pudo guardar la URL de la lista.')
  }

  const sync = () => {
    if (!companyKey) return setMessage({text: NOBODY})
    if (isDirty) return setMessage({text: 'Guarde primero la URL de la lista y luego sincronice.'})
    const send = async () => {
      const {channelCount} = await syncPanelTvSources(companyKey).catch(error => {
        if (isLostChange(error)) void onCatalogSynced()
        throw error
      })
      const text = `Lista sincronizada: ${channelCount ?? 0} elemento(s) en catálogo.`
      const isShown = await onCatalogSynced()
      const note = ' (Los canales se guardaron; recargue la página si no ve el total actualizado.)'
      return {text: isShown ? text : text + note, isGood: true}
    }
    void run('sync', send, 'No se pudo sincronizar la lista IPTV.')
  }

  return (
    <PanelCard
      title={TITLE}
      help="Pegue la URL de su proveedor y sincronice. El formato (M3U, Xtream, XSPF, HLS…) se detecta automáticamente."
    >
      <CatalogStatus hasList={saved.iptvPlaylistUrl !== ''} />
      <View style={styles.fields}>
        {fields.map(({name, label, hint, placeholder}) => (
          <View key={name}>
            <FieldNote text={hint} isAbove />
            <AppTextInput
              aria-label={label}
              value={sources[name]}
              onChangeText={text => setTyped(now => ({...now, [name]: text}))}
              placeholder={placeholder}
              autoCapitalize="none"
              autoCorrect={false}
            />
            {name === 'iptvPlaylistUrl' && looksLikeOneChannel(sources[name]) && (
              <Text style={styles.warning}>
                Esta URL termina en .m3u8. Si es un solo canal, se importará como catálogo de 1 elemento. Para
                listas completas use también .m3u o get.php?type=m3u_plus.
              </Text>
            )}
          </View>
        ))}
      </View>
      <View style={styles.buttons}>
        <CustomButton
          variant="green"
          title={running === 'save' ? 'Guardando…' : 'Guardar URL de lista'}
          disabled={!!running || !isDirty}
          onPress={save}
        />
        <CustomButton
          title={running === 'sync' ? 'Sincronizando…' : 'Sincronizar lista IPTV'}
          disabled={!!running || !sources.iptvPlaylistUrl.trim()}
          onPress={sync}
        />
        {running && <ActivityIndicator color="#0B79D0" />}
      </View>
      {message && (
        <Text
          role={message.isGood ? 'status' : 'alert'}
          style={[styles.message, message.isGood && styles.good]}
        >
          {message.text}
        </Text>
      )}
    </PanelCard>
  )
}

function CatalogStatus({hasList}: {hasList: boolean}) {
  const {temaActual, isCatalogKnown, reading, readMissing} = useLookStore()
  useEffect(() => {
    if (!isCatalogKnown) readMissing()
  }, [isCatalogKnown, readMissing])
  const look = usePanelStyles()
  const count = countCatalog(temaActual)
  const time = formatLookTime(temaActual?.updatedAt)
  const isUnread = !isCatalogKnown && reading === 'failed'
  const [text, color] = isUnread
    ? ['No se pudo leer el catálogo', look.iptvStatusBoxWarn]
    : !isCatalogKnown
      ? ['Cargando el catálogo…', look.iptvStatusBoxMuted]
      : count
        ? [`Lista cargada · ${count} elemento(s) en catálogo`, look.iptvStatusBoxOk]
        : hasList
          ? ['URL configurada · catálogo vacío o pendiente de sincronizar', look.iptvStatusBoxWarn]
          : ['Sin URL de lista IPTV configurada', look.iptvStatusBoxMuted]
  return (
    <View style={[look.iptvStatusBox, color]}>
      <Text style={look.iptvStatusTitle}>{text}</Text>
      {!!time && <Text style={look.iptvStatusHint}>Última actualización del tema: {time}</Text>}
    </View>
  )
}

const styles = StyleSheet.create({
  fields: {gap: 16},
  warning: {marginTop: 6, color: '#b45309', fontSize: 13, lineHeight: 19},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, marginTop: 18},
  message: {marginTop: 12, color: '#b91c1c', fontSize: 14, lineHeight: 20, fontWeight: '600'},
  good: {color: '#166534'},
})
