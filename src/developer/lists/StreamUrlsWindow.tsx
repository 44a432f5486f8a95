/*
 * Fetches the stream addresses of one company's list and shows them in a table, with buttons to
 * export them. The answer is reduced to two values, the addresses and a message, and these decide
 * what is drawn: the toolbar and table need at least one address. The same message becomes the
 * subtitle of the PDF.
 */
import {StyleSheet, Text} from 'react-native'
import type {TableColumn} from '../../ui/console/console.types'
import {DataTable} from '../../ui/console/DataTable'
import {useServerData} from '../../ui/console/serverData'
import {fetchDeveloperIptvPlaylistStreamUrls, type PlaylistStreamUrls} from '../api/lists'
import {styles} from '../developerTheme'
import {IptvModalShell} from './IptvModalShell'
import {ListExportToolbar} from './ListExportToolbar'
import {exportUrlsCsv, exportUrlsExcel, exportUrlsPdf} from './listExports'

/** More than any list has: without it the server would answer with a part. */
const ALL_URLS = 1_000_000

const columns: readonly TableColumn<string>[] = [
  {
    key: 'url',
    title: 'URL stream',
    // Selectable, so that a single address can be copied without an export.
    render: url => (
      <Text selectable numberOfLines={2} style={own.url}>
        {url}
      </Text>
    ),
  },
]

type StreamUrlsWindowProps = {companyKey: string; title: string; onClose: () => void}

/** Every address of a company's list. */
export function StreamUrlsWindow({companyKey, title, onClose}: StreamUrlsWindowProps) {
  // The spinner follows isFetchedAfterMount rather than the presence of data, so what shows is
  // what this opening of the window has fetched.
  const {data, isFetchedAfterMount} = useServerData(
    companyKey,
    ['streamUrls'],
    () => fetchDeveloperIptvPlaylistStreamUrls(companyKey, ALL_URLS),
    {isLong: true, isForm: true},
  )
  // An answer that isn't ok counts as having no addresses, whatever it carries, which hides the
  // toolbar and the table and leaves its message.
  const urls = data?.ok ? data.urls : []
  // Empty only when there is no data at all, for describeUrls has words for each answer. 'Sin
  // URLs.' below is thus the text for a request that brought nothing.
  const message = data ? describeUrls(data) : ''

  // Each address is its own row key, so the table counts on the addresses being distinct.
  return (
    <IptvModalShell title={title} isLoading={!isFetchedAfterMount} onClose={onClose}>
      {message !== '' && <Text style={styles.lineMuted}>{message}</Text>}
      {urls.length > 0 && (
        <>
          <ListExportToolbar
            onExcel={onProgress => exportUrlsExcel(title, urls, onProgress)}
            onPdf={onProgress => exportUrlsPdf(title, message, urls, onProgress)}
            onCsv={onProgress => exportUrlsCsv(title, urls, onProgress)}
            onDone={onClose}
          />
          <DataTable columns={columns} rows={urls} rowKey={url => url} rowHeight={42} maxHeight={420} />
        </>
      )}
      {urls.length === 0 && message === '' && <Text style={styles.emptyText}>Sin URLs.</Text>}
    </IptvModalShell>
  )
}

/**
 * A refused answer gives the server's message or, if that is blank, 'Error'. Otherwise the message
 * is followed by the count: 'Hecho' with 3 addresses gives 'Hecho Listado: 3 URLs únicas…'.
 */
export function describeUrls({ok, message, urls}: Pick<PlaylistStreamUrls, 'ok' | 'message' | 'urls'>) {
  const said = message.trim()
  if (!ok) return said || 'Error'
  const count = urls.length
  const found = count
    ? `Listado: ${count} URL${count === 1 ? '' : 's'} únicas (descarga remota, sin filtrar módulos).`
    : 'No se obtuvieron URLs de stream en la respuesta.'
  // Trimming drops the leading space that an empty message leaves.
  return `${said} ${found}`.trim()
}

const own = StyleSheet.create({
  url: {maxWidth: '100%', color: '#334155', fontSize: 12, lineHeight: 15},
})
