/*
 * Shows that the saved look is still being read, or that reading failed, with a button to try
 * again. Mounting the card asks the store for the reading, and the button calls the same
 * readMissing; the store's reading state then decides what is drawn.
 */
import {useEffect} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../../ui/CustomButton'
import {PanelCard} from '../PanelCard'
import {useLookStore} from './lookContext'

/** Stands where a look is to be edited that isn't here yet. Whoever opens the page has it read again. */
export function LookReadingCard() {
  const {reading, readMissing} = useLookStore()
  // React takes what the effect returns as its cleanup, so readMissing must return nothing or a
  // function, never a promise. It also has to stay the same between renders, or each render would
  // ask again.
  useEffect(() => readMissing(), [readMissing])
  return (
    <PanelCard title="Personalización guardada">
      <View style={styles.line}>
        {reading === 'failed' ? (
          <>
            <Text role="alert" style={styles.failure}>
              No se pudo cargar la personalización desde el servidor.
            </Text>
            <CustomButton title="Reintentar" onPress={readMissing} />
          </>
        ) : (
          <>
            <ActivityIndicator size="small" color="#64748b" />
            <Text role="status" style={styles.text}>
              Cargando la personalización desde el servidor…
            </Text>
          </>
        )}
      </View>
    </PanelCard>
  )
}

const styles = StyleSheet.create({
  line: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, minHeight: 44},
  text: {flexShrink: 1, color: '#64748b', fontSize: 14, lineHeight: 20},
  failure: {flexShrink: 1, color: '#b91c1c', fontSize: 14, lineHeight: 20, fontWeight: '600'},
})
