/*
 * Button that starts deleting the company's look; while the store is loading it is disabled and
 * shows '…'.
 */
import {CustomButton} from '../../ui/CustomButton'
import {useLookStore} from '../look/lookContext'

export function DeleteLookButton() {
  const {loading, onBorrarPersonalizacion} = useLookStore()
  return (
    <CustomButton
      variant="danger"
      title={loading ? '…' : 'Eliminar personalización'}
      disabled={loading}
      onPress={onBorrarPersonalizacion}
    />
  )
}
