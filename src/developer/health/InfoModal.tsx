/*
 * Shows one probed stream in a dialog: its name, its address and the raw probe record as indented
 * JSON. Addresses are masked for display, while the copy button works with the full one.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {maskUrls} from '../../config/maskUrls'
import {copyText} from '../../platform/copyText'
import {appAlert} from '../../ui/appAlert'
import type {HealthProbeResult} from '../api/operations'
import {developerTheme} from '../developerTheme'
import {IptvModalShell} from '../lists/IptvModalShell'

type InfoModalProps = {visible: boolean; data: HealthProbeResult | null; onClose: () => void}

/** All that the prober said of a stream. */
export function InfoModal({visible, data, onClose}: InfoModalProps) {
  // Both are needed: with visible set but no data there would be nothing to read below.
  if (!visible || !data) return null
  const url = data.streamUrl ?? ''
  // Copies the whole address, not the masked text on the button. If copyText gives a falsy answer,
  // the address is shown in an alert instead; an empty address skips the copying and takes that
  // same path.
  const copyUrl = async () => {
    if (url && (await copyText(url))) appAlert('', 'Enlace copiado al portapapeles.')
    else appAlert('Copiar', url)
  }
  // The probe falls back to null because JSON.stringify gives undefined, not a string, for
  // undefined; so a stream without a probe reads 'null'. Masking comes after the record has become
  // text, so addresses in nested fields pass through it too.
  return (
    <IptvModalShell
      title="ADN TÉCNICO DEL CANAL"
      closeTitle="CERRAR VENTANA DE DETALLES"
      isLoading={false}
      isEditor
      onClose={onClose}
    >
      <Text style={styles.label}>NOMBRE IDENTIFICADO:</Text>
      <Text selectable style={styles.name}>
        {data.name}
      </Text>
      <Text style={styles.label}>URL DE ORIGEN (STREAM):</Text>
      <Pressable
        role="button"
        aria-label="Copiar URL de origen"
        onPress={copyUrl}
        style={({pressed}) => [styles.url, pressed && styles.pressed]}
      >
        <Text style={styles.mono}>{maskUrls(url)}</Text>
        <Text style={styles.copy}>[CLIC PARA COPIAR]</Text>
      </Pressable>
      <Text style={styles.label}>METADATOS CRUODS (BACKEND PROBE):</Text>
      <View style={styles.record}>
        <Text selectable style={[styles.mono, styles.recordText]}>
          {maskUrls(JSON.stringify(data.probe ?? null, null, 2))}
        </Text>
      </View>
    </IptvModalShell>
  )
}

const styles = StyleSheet.create({
  label: {marginTop: 6, color: developerTheme.textMuted, fontSize: 11, fontWeight: '800'},
  name: {color: developerTheme.text, fontSize: 15, fontWeight: '700'},
  url: {
    gap: 4,
    padding: 10,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: developerTheme.paperLine,
    backgroundColor: '#f8fafc',
  },
  pressed: {opacity: 0.7},
  mono: {color: '#334155', fontFamily: 'monospace', fontSize: 12, lineHeight: 17},
  copy: {color: developerTheme.accentInk, fontSize: 11, fontWeight: '800'},
  record: {padding: 12, borderRadius: 8, backgroundColor: '#0b1220'},
  recordText: {color: '#a7f3d0'},
})
