/*
 * Offers three export buttons and shows how far a running export has come. The caller supplies the
 * actions; each gets a callback for its progress and returns a promise. One export runs at a time,
 * and runListExport decides between closing the window and reporting the failure.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {isBrowser} from '../../platform/device'
import {appAlert} from '../../ui/appAlert'
import {useIsHere} from '../../ui/console/useIsHere'
import {developerTheme, styles} from '../developerTheme'
import type {TellProgress} from './listFiles'
import {QuietButton} from './QuietButton'

/**
 * The resolved value isn't looked at; a rejection is what counts as failure.
 */
type Export = (onProgress: TellProgress) => Promise<unknown>

type ListExportToolbarProps = {
  onExcel: Export
  onPdf: Export
  onCsv: Export
  disabled?: boolean
  /** Closes the window that the toolbar stands in, once a file is written. */
  onDone: () => void
}

export function ListExportToolbar({onExcel, onPdf, onCsv, disabled = false, onDone}: ListExportToolbarProps) {
  // Null means that no export is running. Zero is a running one that has yet to report, hence the
  // comparisons with null rather than a test for truth.
  const [share, setShare] = useState<number | null>(null)
  const isHere = useIsHere()

  // Stands after the hooks, which React needs called in the same order on each render.
  if (!isBrowser) {
    return <Text style={own.notice}>Exportar Excel/PDF: abra /developer en el navegador (versión web).</Text>
  }
  const run = async (action: Export) => {
    setShare(0)
    // The window may be gone by then, and another one open.
    await runListExport(
      () => action(setShare),
      () => isHere() && onDone(),
    )
    // Reached after a failure too, since runListExport catches the action's error; the buttons
    // come back for another try.
    setShare(null)
  }
  const isOff = disabled || share !== null
  return (
    <View style={styles.toolbarRow}>
      <QuietButton title="Exportar Excel" isOff={isOff} onPress={() => void run(onExcel)} />
      <QuietButton title="Exportar PDF" isOff={isOff} onPress={() => void run(onPdf)} />
      <QuietButton title="Exportar CSV" isOff={isOff} onPress={() => void run(onCsv)} />
      {share !== null && (
        <Text role="status" style={styles.lineMuted}>
          Preparando… {Math.round(share * 100)} %
        </Text>
      )}
    </View>
  )
}

/** The window stays open when the export fails. */
export async function runListExport(action: () => unknown, close: () => void): Promise<void> {
  try {
    // Awaiting inside the try catches a rejected promise as well as an action that throws at once.
    await action()
  } catch (error) {
    appAlert('Exportar', readErrorMessage(error, 'No se pudo exportar el archivo'))
    return
  }
  // Outside the try, so that an error thrown while closing isn't reported as a failed export.
  close()
}

const own = StyleSheet.create({notice: {color: developerTheme.textMuted, fontSize: 12}})
