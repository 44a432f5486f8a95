/*
 * Offers the button that saves the look, and two cards that place it at the end of their pages.
 * While the store is loading the button is disabled, so a second press can't start another save.
 */
import {CustomButton} from '../../ui/CustomButton'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'

/** Saves everything that the editors changed, on whichever page. */
export function SaveLookButton({onPress}: {onPress?: () => void}) {
  const {loading, handleSubmit} = useLookStore()
  return (
    <CustomButton
      variant="green"
      title={loading ? '…' : 'Guardar personalización'}
      disabled={loading}
      onPress={onPress ?? handleSubmit}
    />
  )
}

/**
 * Passes saveCategories in place of the default handleSubmit, which the messages card uses.
 */
export function SaveCategoriesCard() {
  const {saveCategories} = useLookStore()
  return (
    <PanelCard
      title="Guardar categorías"
      help="Los cambios de categorías se aplican al pulsar «Guardar personalización» (mismo guardado que el resto del tema)."
    >
      <SaveLookButton onPress={saveCategories} />
    </PanelCard>
  )
}

export function SaveMessagesCard() {
  return (
    <PanelCard
      title="Guardar cambios"
      help="Aplica los mensajes de pantalla para todos los clientes de esta empresa."
    >
      <SaveLookButton />
    </PanelCard>
  )
}
