import {Modal, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {maskUrls} from '../../config/maskUrls'
import {copyText} from '../../platform/copyText'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import type {HealthProbeResult} from '../api/operations'
import {developerTheme} from '../developerTheme'

type InfoModalProps = {visible: boolean; data: HealthProbeResult | null; onClose: () => void}

/** All that the prober said of a stream. */
export function InfoModal({visible, data, onClose}: InfoModalProps) {
  if (!data) return null
  const url = data.streamUrl ?? ''
  const copyUrl = async () => {
    if (url && (await copyText(url))) appAlert('', 'Enlace copiado al portapapeles.')
    else appAlert('Copiar', url)
  }
  return (
    <Modal transparent visible={visible} animationType="fade" onRequestClose={onClose}>
      <View style={styles.place}>
        <Pressable
          role="button"
          aria-label="Cerrar ventana"
          onPress={onClose}
          style={[StyleSheet.absoluteFill, styles.backdrop]}
        />
        <View role="dialog" aria-modal aria-label="ADN TÉCNICO DEL CANAL" style={styles.card}>
          <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
            <Text role="heading" style={styles.title}>
              ADN TÉCNICO DEL CANAL
            </Text>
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
          </ScrollView>
          <CustomButton title="CERRAR VENTANA DE DETALLES" variant="purple" onPress={onClose} />
        </View>
      </View>
    </Modal>
  )
}

const styles = StyleSheet.create({
  place: {flex: 1, alignItems: 'center', justifyContent: 'center', padding: 12},
  backdrop: {backgroundColor: 'rgba(2, 6, 23, 0.75)'},
  card: {
    width: '100%',
    maxWidth: 640,
    maxHeight: '90%',
    gap: 12,
    padding: 16,
    borderRadius: 12,
    backgroundColor: '#FFFFFF',
  },
  scroll: {flexGrow: 0, flexShrink: 1},
  content: {gap: 8},
  title: {color: developerTheme.text, fontSize: 16, fontWeight: '800'},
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
