import {CustomButton} from '../../ui/CustomButton'
import {SectionCard} from '../../ui/SectionCard'
import {useLookStore} from '../look/lookContext'

/** Saves everything that the editors changed, on whichever page. */
export function SaveLookButton() {
  const {loading, handleSubmit} = useLookStore()
  return (
    <CustomButton
      variant="green"
      title={loading ? '…' : 'Guardar personalización'}
      disabled={loading}
      onPress={handleSubmit}
    />
  )
}

export function SaveCategoriesCard() {
  return (
    <SectionCard
      title="Guardar categorías"
      help="Los cambios de categorías se aplican al pulsar «Guardar personalización» (mismo guardado que el resto del tema)."
    >
      <SaveLookButton />
    </SectionCard>
  )
}

export function SaveMessagesCard() {
  return (
    <SectionCard
      title="Guardar cambios"
      help="Aplica los mensajes de pantalla para todos los clientes de esta empresa."
    >
      <SaveLookButton />
    </SectionCard>
  )
}
