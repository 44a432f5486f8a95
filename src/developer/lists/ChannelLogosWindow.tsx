/*
 * Shows a company's channels in a table where each logo address can be edited, and sends logos to
 * the server in three ways: the edited ones, a pasted list, or the catalog shared by all
 * companies. Edits and pasted text belong to the parent and come in as props, so they can outlast
 * this window. Each way of sending builds a LogoWork, which runLogoWork carries out: it sends,
 * tells the outcome, cleans up what was saved and reloads. Table, message and exports all draw on
 * the same channels read from the server.
 */
import {useState} from 'react'
import {Image, StyleSheet, Text, View} from 'react-native'
import {toLoadableImage} from '../../catalog/pickCoverUrl'
import {readErrorMessage} from '../../config/readErrorMessage'
import {AppTextInput} from '../../ui/AppTextInput'
import {appAlert} from '../../ui/appAlert'
import type {TableColumn} from '../../ui/console/console.types'
import {DataTable} from '../../ui/console/DataTable'
import {useServerChange, useServerData, useShowSaved, useTellUser} from '../../ui/console/serverData'
import type {TellUser} from '../../ui/console/tellUser'
import {useShell} from '../../ui/shellContext'
import {
  applyChannelLogosByName,
  applyDeveloperChannelLogoCatalog,
  type CompanyChannel,
  type CompanyChannelList,
  fetchDeveloperCompanyChannelNames,
  type LogoApplyResult,
} from '../api/lists'
import {developerTheme, styles} from '../developerTheme'
import {IptvModalShell} from './IptvModalShell'
import {ListExportToolbar} from './ListExportToolbar'
import {exportChannelNamesCsv, exportChannelNamesExcel, exportChannelNamesPdf} from './listExports'
import {collectLogos, dropSaved, editLogo, type LogoEdits, readLogo, takeSaved} from './logoEdits'
import {parseNameLogoMappings} from './parseNameLogoMappings'
import {QuietButton} from './QuietButton'

type DeveloperChannelLogosModalProps = {
  companyKey: string
  title: string
  edits: LogoEdits
  /**
   * Takes a function of the current edits rather than new edits, so that an answer arriving late
   * builds on what was typed meanwhile. onImportText works in the same way.
   */
  onEdit: (change: (edits: LogoEdits) => LogoEdits) => void
  /** A pasted list of names and logos that wasn't applied. */
  importText: string
  onImportText: (change: (text: string) => string) => void
  /** The server answered a change. */
  onApplied: () => void
  onClose: () => void
}

/** A company's saved channels with their logos: typed one by one, pasted as a list, or taken from all companies'. */
export function DeveloperChannelLogosModal(props: DeveloperChannelLogosModalProps) {
  const {companyKey, title, edits, onEdit, importText, onImportText, onApplied, onClose} = props
  const {width} = useShell()
  const {data, error, isFetchedAfterMount, refetch} = useServerData(
    companyKey,
    ['channelNames'],
    () => readChannels(companyKey),
    {isLong: true},
  )
  // Text left from before opens the section at once, so that it isn't overlooked. Later changes of
  // the text don't open or close it.
  const [isImportOpen, setIsImportOpen] = useState(importText !== '')
  const [status, setStatus] = useState('')
  const {tell} = useTellUser()
  // Saving and importing share one change, so either switches off the buttons of both. Applying
  // the shared catalog has its own and leaves them usable.
  const saving = useServerChange(companyKey, runLogoWork)
  const sharing = useServerChange(companyKey, runLogoWork)
  const isSaving = saving.isPending

  const channels = data?.channels ?? []
  const message = error ? readErrorMessage(error, 'Error de red') : data ? describeChannels(data) : ''
  // The parent is told first, then this window reads its own channels again.
  const reload = () => {
    onApplied()
    void refetch()
  }
  const showSaved = useShowSaved(companyKey)

  const save = (saveToCatalog: boolean) => {
    const logos = collectLogos(edits, channels)
    // The save buttons are off while there are no edits, so an empty result here means that none
    // of the edits could be sent.
    if (!logos.length) return appAlert('Sin cambios', 'Pegue al menos una URL https de logo en un canal.')
    void saving.send({
      // True from "Guardar + catálogo", which also puts the logos in the shared catalog; false
      // from "Solo esta empresa".
      send: () => applyChannelLogosByName(companyKey, logos, {saveToCatalog}),
      done: 'Logos guardados',
      failed: 'Error al guardar',
      // The fields stay editable during a save, so two states matter here: `edits`, as it was
      // sent, and `now`, with what was typed since. Both go to dropSaved. The list on hand gets
      // the saved logos first, or a field could fall back to its old address until the reload is
      // done.
      onSaved: () => {
        showSaved<CompanyChannelList>(['channelNames'], list => ({
          ...list,
          channels: takeSaved(list.channels, edits),
        }))
        onEdit(now => dropSaved(now, edits))
      },
      expectedCount: logos.length,
      ...{tell, setStatus, reload},
    })
  }
  const importLogos = () => {
    const logos = parseNameLogoMappings(importText)
    if (!logos.length) {
      return appAlert(
        'Formato',
        'Cada línea: Nombre,https://url-del-logo.png\nTambién acepta tabulaciones o punto y coma.',
      )
    }
    // No expectedCount is given, since a pasted list may name channels that this company doesn't
    // have. Lines without a match therefore raise no warning about a changed list.
    void saving.send({
      send: () => applyChannelLogosByName(companyKey, logos, {saveToCatalog: true}),
      done: `Procesadas ${logos.length} líneas`,
      failed: 'Error al importar',
      onSaved: () => {
        // Another list may have been pasted meanwhile, in a window opened anew.
        onImportText(now => (now === importText ? '' : now))
        // Folds only the window that sent the list; its text field was locked during the sending.
        setIsImportOpen(false)
      },
      ...{tell, setStatus, reload},
    })
  }
  const applyShared = () =>
    sharing.send({
      // There is no onSaved here, so addresses typed but not yet saved stay in the fields.
      send: () => applyDeveloperChannelLogoCatalog(companyKey, {onlyEmpty: true}),
      done: 'Catálogo aplicado',
      failed: 'Error al aplicar catálogo',
      ...{tell, setStatus, reload},
    })

  const drawField = (channel: CompanyChannel) => (
    <AppTextInput
      aria-label={`URL logo ${channel.name}`}
      value={readLogo(edits, channel)}
      onChangeText={text => onEdit(now => editLogo(now, channel, text))}
      placeholder="https://…"
      autoCapitalize="none"
      autoCorrect={false}
      style={own.field}
    />
  )
  // Reads the same value as the text field, so the picture follows the typing before anything is
  // saved.
  const drawLogo = (channel: CompanyChannel) => <LogoThumb url={readLogo(edits, channel)} />
  // Below a width of 760 the number, name and field stand in one column. Its rows are 88 high
  // instead of 64, since the name (17), the gap (4) and the field (38) are stacked and take 59
  // before any padding.
  const isWide = width >= 760
  const columns: TableColumn<CompanyChannel>[] = isWide
    ? [
        {key: 'number', title: '#', width: 70, text: ({number}) => String(number)},
        {key: 'logo', title: 'Logo', width: 66, render: drawLogo},
        {key: 'name', title: 'Nombre', flex: 1.2, render: channel => <ChannelName channel={channel} />},
        {key: 'group', title: 'Grupo', flex: 0.8, render: ({groupTitle}) => <Group text={groupTitle} />},
        {key: 'url', title: 'URL logo', flex: 1.6, render: drawField},
      ]
    : [
        {key: 'logo', title: 'Logo', width: 66, render: drawLogo},
        {
          key: 'name',
          title: 'Nombre / URL logo',
          render: channel => (
            <View style={own.stack}>
              <Text selectable numberOfLines={1} style={own.name}>
                {channel.number}. {channel.name}
              </Text>
              {drawField(channel)}
            </View>
          ),
        },
      ]

  // Channels from an earlier reading may be on hand at once, but the window counts as loading
  // until a reading has ended since it was opened.
  return (
    <IptvModalShell isEditor title={title} isLoading={!isFetchedAfterMount} onClose={onClose}>
      {message !== '' && <Text style={styles.lineMuted}>{message}</Text>}
      {status !== '' && (
        <Text role="status" style={own.status}>
          {status}
        </Text>
      )}
      {channels.length > 0 && (
        <>
          <View style={styles.toolbarRow}>
            <QuietButton
              title={isSaving ? 'Guardando…' : `Guardar + catálogo (${edits.size})`}
              isOff={isSaving || edits.size === 0}
              onPress={() => save(true)}
            />
            <QuietButton
              title="Solo esta empresa"
              isOff={isSaving || edits.size === 0}
              onPress={() => save(false)}
            />
            <QuietButton
              title={isImportOpen ? 'Ocultar import' : 'Importar lista (nombre→URL)'}
              onPress={() => setIsImportOpen(!isImportOpen)}
            />
            <QuietButton
              title={sharing.isPending ? 'Aplicando…' : 'Aplicar catálogo global'}
              isOff={sharing.isPending}
              onPress={applyShared}
            />
          </View>
          {isImportOpen && (
            <View style={own.import}>
              <Text style={styles.hintMuted}>
                Una línea por canal: Nombre,https://cdn…/logo.png (también ; o tab). Se guarda en la empresa y
                en el catálogo developer.
              </Text>
              <AppTextInput
                aria-label="Lista de nombres y logos"
                multiline
                numberOfLines={6}
                value={importText}
                onChangeText={text => onImportText(() => text)}
                editable={!isSaving}
                placeholder={'Canal Uno,https://cdn.example/uno.png\nCanal Dos,https://cdn.example/dos.png'}
                autoCapitalize="none"
                autoCorrect={false}
              />
              <QuietButton
                title={isSaving ? 'Importando…' : 'Aplicar import'}
                isOff={isSaving}
                onPress={importLogos}
              />
            </View>
          )}
          <ListExportToolbar
            onExcel={onProgress => exportChannelNamesExcel(title, channels, onProgress)}
            onPdf={onProgress => exportChannelNamesPdf(title, message, channels, onProgress)}
            onCsv={onProgress => exportChannelNamesCsv(title, channels, onProgress)}
            onDone={onClose}
          />
          <DataTable
            columns={columns}
            rows={channels}
            rowKey={({number}) => String(number)}
            rowHeight={isWide ? 64 : 88}
            maxHeight={380}
          />
        </>
      )}
    </IptvModalShell>
  )
}

/**
 * One piece of work for runLogoWork, which stands outside the component. It therefore brings along
 * the texts, the setters and the steps that follow a save.
 */
type LogoWork = {
  send: () => Promise<LogoApplyResult>
  done: string
  failed: string
  tell: TellUser['tell']
  setStatus: (text: string) => void
  reload: () => void
  /** Not called when the server refused: what was typed stays. */
  onSaved?: () => void
  /** So many channels were on the page; the company's list may have lost them since. */
  expectedCount?: number
}

/**
 * A failed request ends in a message and not in a rejected promise, so callers needn't catch
 * anything. The outcome goes both to the status line in the window and to tell, which doesn't
 * depend on this window's own display.
 */
async function runLogoWork(work: LogoWork) {
  // With the default of 0 the number of missing logos can't rise above zero, so work without an
  // expected count skips that warning.
  const {send, done, failed, tell, setStatus, reload, onSaved, expectedCount = 0} = work
  const show = (title: string, text: string) => {
    setStatus(text)
    tell(title, text)
  }
  // Clears the former outcome, or it would stand there as if it belonged to the work now running.
  setStatus('')
  try {
    // An answer with ok false is a refusal without an exception: it is shown as "Aviso", with the
    // server's message or else the `failed` text.
    const {ok, message, matchedCount} = await send()
    // With 5 logos sent and 3 matched, 2 are missing, and the text says "2 de 5". The title is
    // then "Aviso" although the server accepted the change.
    const missing = expectedCount - matchedCount
    if (ok && missing > 0) {
      const text = `La lista de la empresa había cambiado: ${missing} de ${expectedCount} logo(s) no se guardaron en ella, porque su canal ya no está.`
      show('Aviso', text)
    } else show(ok ? 'Listo' : 'Aviso', message || (ok ? done : failed))
    // Comes before the reload, so what was saved is already cleared from the edits when the
    // channels are asked for again. It also runs when some logos were missing.
    if (ok) onSaved?.()
    // Reached after a refusal too, as the server's state may differ from what is shown. An
    // exception skips it.
    reload()
  } catch (error) {
    show('Error', readErrorMessage(error, failed))
  }
}

/** Fails as other reads do, so that the former channels stay when reading them again fails. */
async function readChannels(companyKey: string) {
  const list = await fetchDeveloperCompanyChannelNames(companyKey)
  // A failure may come as a field of a normal answer. Thrown, it becomes the `error` of
  // useServerData, and its text takes the place of the summary above the table.
  if (list.error) throw new Error(list.error)
  return list
}

/**
 * Builds the summary above the table, which the PDF export receives as well. Three channels, two
 * of them with a logo, give "3 canales · 2 con logo URL."
 */
export function describeChannels({channels, updatedAt}: CompanyChannelList): string {
  const count = channels.length
  if (!count) {
    return 'No hay canales en el catálogo guardado. Pulse «Sincronizar TV» (con URL de lista configurada) o compruebe que la empresa tenga tema importado.'
  }
  const withLogo = channels.filter(({logoUrl}) => logoUrl).length
  // The first 19 characters of an ISO time reach to the seconds. Only the T is replaced, so the
  // hour stays in the time zone in which it was sent and isn't turned into local time.
  const saved = updatedAt ? ` Catálogo en servidor: ${updatedAt.slice(0, 19).replace('T', ' ')}.` : ''
  return `${count} canal${count === 1 ? '' : 'es'} · ${withLogo} con logo URL.${saved}`
}

/**
 * Without an address a box of the same 40 by 40 takes the picture's place, so the rows keep their
 * alignment.
 */
export function LogoThumb({url}: {url: string}) {
  if (!url) {
    return (
      <View style={[own.thumb, own.noLogo]}>
        <Text style={styles.lineMuted}>—</Text>
      </View>
    )
  }
  return <Image source={{uri: toLoadableImage(url)}} resizeMode="contain" style={own.thumb} />
}

/**
 * The name gets two lines only when there is no ID below it. Either way the cell stays within the
 * row: two lines of 17 make 34, a name with an ID 17 + 15 = 32.
 */
function ChannelName({channel: {name, tvgId}}: {channel: CompanyChannel}) {
  return (
    <>
      <Text selectable numberOfLines={tvgId ? 1 : 2} style={own.name}>
        {name}
      </Text>
      {tvgId !== '' && (
        <Text numberOfLines={1} style={own.id}>
          ID: {tvgId}
        </Text>
      )}
    </>
  )
}

/**
 * A dash marks a channel without a group, so the cell doesn't look as if it were still loading.
 */
function Group({text}: {text: string}) {
  return (
    <Text selectable numberOfLines={2} style={own.group}>
      {text || '—'}
    </Text>
  )
}

/**
 * Row heights are fixed numbers in the table, so a larger field or line height here has to fit
 * into the 64 or 88 set there.
 */
const own = StyleSheet.create({
  status: {color: developerTheme.accent, fontSize: 14, fontWeight: '700'},
  import: {gap: 8},
  field: {height: 38, fontSize: 12},
  stack: {width: '100%', gap: 4},
  name: {maxWidth: '100%', color: developerTheme.text, fontSize: 13, lineHeight: 17, fontWeight: '600'},
  id: {maxWidth: '100%', color: developerTheme.textMuted, fontSize: 11, lineHeight: 15},
  group: {color: '#475569', fontSize: 12, lineHeight: 16},
  thumb: {width: 40, height: 40, borderRadius: 6},
  noLogo: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: developerTheme.paperLine,
    backgroundColor: '#f1f5f9',
  },
})
