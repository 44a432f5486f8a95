/*
 * Turns channels and stream addresses into rows of text and hands them to the writers in
 * listFiles, one function for each kind of list and format. The spreadsheet and CSV functions also
 * derive a file name from the list's title; the PDF ones pass a heading instead. Progress
 * callbacks go through unchanged.
 */
import type {CompanyChannel} from '../api/lists'
import {
  downloadCsvUtf8,
  downloadExcelXml,
  downloadPdfViaPrint,
  slugifyExportFilename,
  type TellProgress,
} from './listFiles'

/**
 * The order of these headers must match the order of the cells in channelNamesToExportRows;
 * nothing checks the two against each other.
 */
const channelHeaders = ['Nº', 'Nombre', 'Grupo', 'ID TVG', 'Tipo']
const urlHeaders = ['Nº', 'URL stream']

type Channels = readonly CompanyChannel[]
type Urls = readonly string[]

/**
 * The number is the channel's own and not its place in the array, so a filtered selection keeps
 * its numbers.
 */
export const channelNamesToExportRows = (channels: Channels) =>
  channels.map(({number, name, groupTitle, tvgId, streamType}) => [
    String(number),
    name,
    groupTitle,
    tvgId,
    streamType,
  ])

/**
 * Addresses have no number of their own, so they are counted from 1 in the order given.
 */
export const urlsToExportRows = (urls: Urls) => urls.map((url, index) => [String(index + 1), url.trim()])

/**
 * A title such as 'Mi Lista' gives the file name 'Mi_Lista_canales.xls'.
 */
export function exportChannelNamesExcel(title: string, channels: Channels, onProgress?: TellProgress) {
  const name = slugifyExportFilename(title, 'canales.xls')
  return downloadExcelXml('Canales', channelHeaders, channelNamesToExportRows(channels), name, onProgress)
}

export function exportChannelNamesCsv(title: string, channels: Channels, onProgress?: TellProgress) {
  const name = slugifyExportFilename(title, 'canales.csv')
  return downloadCsvUtf8(channelNamesToExportRows(channels), channelHeaders, name, onProgress)
}

export function exportChannelNamesPdf(
  title: string,
  subtitle: string,
  channels: Channels,
  onProgress?: TellProgress,
) {
  // No file name is made here, because this table goes to printing and not to a saved file.
  const rows = channelNamesToExportRows(channels)
  const table = {title: `Lista de canales — ${title}`, subtitle, headers: channelHeaders, rows}
  return downloadPdfViaPrint(table, onProgress)
}

export function exportUrlsExcel(title: string, urls: Urls, onProgress?: TellProgress) {
  const name = slugifyExportFilename(title, 'urls.xls')
  return downloadExcelXml('URLs', urlHeaders, urlsToExportRows(urls), name, onProgress)
}

export function exportUrlsCsv(title: string, urls: Urls, onProgress?: TellProgress) {
  const name = slugifyExportFilename(title, 'urls.csv')
  return downloadCsvUtf8(urlsToExportRows(urls), urlHeaders, name, onProgress)
}

/**
 * The subtitle is printed along with the table; the addresses window passes its message about the
 * count.
 */
export function exportUrlsPdf(title: string, subtitle: string, urls: Urls, onProgress?: TellProgress) {
  const table = {
    title: `URLs de lista — ${title}`,
    subtitle,
    headers: urlHeaders,
    rows: urlsToExportRows(urls),
  }
  return downloadPdfViaPrint(table, onProgress)
}
