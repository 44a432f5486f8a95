/*
 * Puts the two ways of undoing a look side by side: going back to the values loaded from the
 * server, and deleting the saved theme there. The first is an action of the look store; the second
 * is left entirely to DeleteLookButton.
 */
import {StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../../ui/CustomButton'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {DeleteLookButton} from './DeleteLookButton'

export function ThemeActionsCard() {
  // The same loading flag disables the save button, so resetting and saving exclude each other in
  // both directions.
  const {loading, onResetPersonalization} = useLookStore()
  return (
    <PanelCard title="Acciones del tema" help="Restablecer o eliminar la personalización visual guardada.">
      <View style={styles.action}>
        <CustomButton
          title="Restablecer cambios"
          // What is being saved would stand there as it was before, and go out so with the next save.
          disabled={loading}
          onPress={onResetPersonalization}
          style={styles.reset}
        />
        <Text style={styles.note}>
          Vuelve a los valores cargados desde el servidor (se pierden los cambios no guardados en esta
          sesión).
        </Text>
      </View>
      <View style={[styles.action, styles.below]}>
        <DeleteLookButton />
        <Text style={styles.note}>
          Elimina en el servidor el tema visual guardado (colores, textos, logo y cabecera). La lista IPTV y
          la empresa no se borran. La app pasará a los valores por defecto.
        </Text>
      </View>
    </PanelCard>
  )
}

/**
 * Each note starts from a width of 240 and grows. Where that doesn't fit beside the button, it
 * wraps below instead of being squeezed.
 */
const styles = StyleSheet.create({
  action: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12},
  below: {marginTop: 16, paddingTop: 16, borderTopWidth: 1, borderTopColor: '#e2e8f0'},
  reset: {backgroundColor: '#64748b'},
  note: {flexGrow: 1, flexShrink: 1, flexBasis: 240, color: '#64748b', fontSize: 13, lineHeight: 19},
})
