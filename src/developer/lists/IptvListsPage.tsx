/*
 * Lists the companies with their facts and three actions each: see the channels, see the
 * addresses, synchronize. The rows come from useIptvOverview and are read anew after a successful
 * synchronization or when the channel window reports that something was applied. One piece of
 * state says which window is open, while typed logo edits and import texts are kept here by
 * company key, outside the window that shows them. A synchronization runs on while the user moves
 * between windows, so its outcome must not replace the one in use.
 */
import {useState} from 'react'
import {ActivityIndicator, Pressable, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {MovingRows} from '../../ui/console/MovingRows'
import {CompanyWindow, useServerChange, useTellUser} from '../../ui/console/serverData'
import {SectionCard} from '../../ui/SectionCard'
import {syncTvSources} from '../api/companies'
import type {IptvOverviewRow} from '../api/lists'
import {developerSurfaceSoft, developerTheme, styles} from '../developerTheme'
import {DeveloperChannelLogosModal} from './ChannelLogosWindow'
import {IptvModalShell} from './IptvModalShell'
import {type LogoEdits, noEdits} from './logoEdits'
import {readCompanyName, readHealth, readUsage} from './overviewLabels'
import {QuietButton} from './QuietButton'
import {StreamUrlsWindow} from './StreamUrlsWindow'
import {useIptvOverview} from './useIptvOverview'

/**
 * One value stands for whatever window is open, so two can't be open at once. The 'note' kind
 * belongs to no company and carries only the text of a synchronization's outcome.
 */
type OpenWindow =
  {kind: 'channels' | 'urls'; companyKey: string; title: string} | {kind: 'note'; text: string}

/** Each company's list: its channels with their logos, its addresses, and reading it anew. */
export function DeveloperIptvListsModule() {
  const {rows, isLoading, failure, refresh} = useIptvOverview()
  const [open, setOpen] = useState<OpenWindow | null>(null)
  // Whoever closes the window by mistake, or by exporting, finds what was typed.
  const [edits, setEdits] = useState<Record<string, LogoEdits>>({})
  // The text of a pasted import, kept per company like the edits. Both last as long as this page
  // stays mounted and are gone when it unmounts.
  const [imports, setImports] = useState<Record<string, string>>({})
  // One change object serves all the rows. Its isPending turns off each row's synchronize button
  // while a request runs, and isChanging(companyKey) changes the title of just the row concerned.
  const sync = useServerChange('', syncTvSources)
  const close = () => setOpen(null)

  const {tell: tellUser} = useTellUser()
  // The outcome is told through useTellUser in any case, and as a note only if no window is open.
  // The check sits in a state updater because it must see the state at the moment the answer
  // arrives; the open of this closure dates from when the button was pressed.
  const tell = (title: string, text: string) => {
    tellUser(title, text)
    // Somebody may be at work in another window by now.
    setOpen(now => now ?? {kind: 'note', text})
  }
  // It may take minutes, and another company's window be open by then.
  const synchronize = (companyKey: string, name: string) =>
    sync.send(companyKey).then(
      ({message, channelCount}) => {
        // The server's own message goes first; without one the count is told, as in 'Canal Uno:
        // Importados 120 canales', and a missing count reads as 0. The refresh follows success
        // alone. The failure handler is the second argument of then, so it answers for a failed
        // request and not for an error thrown in this handler.
        tell('Sincronización OK', `${name}: ${message || `Importados ${channelCount ?? 0} canales`}`)
        refresh()
      },
      error => tell('Sincronizar', `${name}: ${readErrorMessage(error, 'No se pudo sincronizar')}`),
    )

  // Edits and import texts are changed through updater functions: the window passes a function
  // from old to new, and it is applied to the latest state of that company. Two changes in quick
  // succession thus build on each other, and other companies' entries are copied over untouched. A
  // company without an entry starts from noEdits or an empty text.
  return (
    <SectionCard
      title="Listas M3U / IPTV por empresa"
      help="«Ver canales» muestra nombres + URL de logo (preview). Puede pegar URLs por canal, importar lista completa nombre→URL y guardarlas en el catálogo developer para otros clientes."
    >
      <Pressable role="button" onPress={refresh} style={styles.quickLinkBtn}>
        <Text style={styles.quickLinkText}>{isLoading ? 'Actualizando…' : 'Actualizar tabla'}</Text>
      </Pressable>
      {rows.length === 0 &&
        (isLoading ? (
          <ActivityIndicator size="large" color={developerTheme.accent} style={{padding: 24}} />
        ) : (
          <Text style={styles.emptyText}>{failure || 'No hay empresas.'}</Text>
        ))}
      <MovingRows>
        {rows.map(row => {
          // Name and key are copied into the window's state on press, so an open window keeps its
          // title even if a refresh brings other rows. Synchronizing also needs hasPlaylistUrl;
          // without it the button is off.
          const {companyKey} = row
          const title = readCompanyName(row)
          return (
            <View key={companyKey} style={[developerSurfaceSoft, styles.itemCard]}>
              <CompanyFacts row={row} />
              <View style={styles.itemActions}>
                <QuietButton
                  title={`Ver canales (${row.catalogChannelCount ?? 0})`}
                  label="Ver nombres de canales y logos"
                  onPress={() => setOpen({kind: 'channels', companyKey, title})}
                />
                <QuietButton
                  title="Ver lista (URLs)"
                  label="Ver lista de URLs"
                  onPress={() => setOpen({kind: 'urls', companyKey, title})}
                />
                <QuietButton
                  title={sync.isChanging(companyKey) ? 'Sincronizando…' : 'Sincronizar TV'}
                  isOff={sync.isPending || !row.hasPlaylistUrl}
                  onPress={() => void synchronize(companyKey, title)}
                />
              </View>
            </View>
          )
        })}
      </MovingRows>
      {open?.kind === 'channels' && (
        <CompanyWindow name={open.title}>
          <DeveloperChannelLogosModal
            companyKey={open.companyKey}
            title={open.title}
            edits={edits[open.companyKey] ?? noEdits}
            onEdit={change =>
              setEdits(now => ({...now, [open.companyKey]: change(now[open.companyKey] ?? noEdits)}))
            }
            importText={imports[open.companyKey] ?? ''}
            onImportText={change =>
              setImports(now => ({...now, [open.companyKey]: change(now[open.companyKey] ?? '')}))
            }
            onApplied={refresh}
            onClose={close}
          />
        </CompanyWindow>
      )}
      {open?.kind === 'urls' && (
        <StreamUrlsWindow companyKey={open.companyKey} title={open.title} onClose={close} />
      )}
      {open?.kind === 'note' && (
        <IptvModalShell title="Sincronizar" isLoading={false} onClose={close}>
          <Text style={styles.lineMuted}>{open.text}</Text>
        </IptvModalShell>
      )}
    </SectionCard>
  )
}

function CompanyFacts({row}: {row: IptvOverviewRow}) {
  const {hasPlaylistUrl, catalogChannelCount, catalogUpdatedAt} = row
  // The first 19 characters of an ISO timestamp reach down to the seconds, which leaves out the
  // fraction and the zone. Without a timestamp the whole phrase is dropped, its separating dot
  // included.
  const updated = catalogUpdatedAt ? ` · actualizado ${catalogUpdatedAt.slice(0, 19)}` : ''
  // The warning needs both a missing address and at least one stored channel: 40 channels without
  // an address show it, 0 or null don't. Comparing with 0 also yields a real boolean; a bare 0
  // left by && would be drawn as text outside a Text, which React Native refuses.
  return (
    <View style={{gap: 4}}>
      <Text role="heading" style={styles.clientName}>
        {readCompanyName(row)}
      </Text>
      <Text style={styles.lineMuted}>
        Clave: {row.claveEmpresa || '—'} · Token: {row.companyKey}
      </Text>
      <Text style={styles.lineMuted}>
        Lista: {hasPlaylistUrl ? 'URL configurada' : 'Sin URL en registro'} · Formato: {row.iptvListFormat} ·
        Catálogo DB: {catalogChannelCount ?? 0} canales{updated}
      </Text>
      {!hasPlaylistUrl && (catalogChannelCount ?? 0) > 0 && (
        <Text style={styles.lineWarn}>
          Hay canales guardados pero no figura URL de lista en la empresa. Guarde la URL en Editar → Lista
          IPTV / EPG y pulse Actualizar.
        </Text>
      )}
      <Text style={styles.lineMuted}>
        Estado: {readHealth(row).label} · {readUsage(row).label} ({row.totalReproducciones ?? 0} reprod.)
      </Text>
    </View>
  )
}
