import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {appAlert} from '../../../ui/appAlert'
import {CustomButton} from '../../../ui/CustomButton'
import {useTellUser} from '../../../ui/console/serverData'
import {FormRows} from '../../../ui/form/FormRows'
import {PanelCard} from '../../PanelCard'
import {addCompanyService, type CompanyService, updateCompanyService} from '../companyServices'
import {type ServiceForm, serviceFields, toServiceChange, toServiceForm, toServiceInput} from './serviceForm'

type ServiceEditorProps = {
  companyKey: string
  /** Null for a new one. */
  service: CompanyService | null
  onSaved: (saved: CompanyService) => void
  onClose: () => void
}

const REFUSED = 'No se pudo guardar el servicio'

export function ServiceEditor({companyKey, service, onSaved, onClose}: ServiceEditorProps) {
  const [form, setForm] = useState(() => toServiceForm(service))
  const [isSaving, setIsSaving] = useState(false)
  const {tell, tellFailure} = useTellUser()

  const handleSave = async () => {
    if (!form.nombre.trim()) return appAlert('Datos incompletos', 'Indique el nombre del servicio')
    setIsSaving(true)
    try {
      const saved = await saveService(companyKey, service, form)
      if (service) tell('Guardado', 'Servicio actualizado correctamente.')
      else tell('Creado', 'Servicio registrado en el catálogo.')
      onSaved(saved)
    } catch (error) {
      setIsSaving(false)
      tellFailure('saveCompanyService', error, REFUSED)
    }
  }

  return (
    <PanelCard
      title={service ? 'Editar servicio' : 'Nuevo servicio'}
      help={
        service
          ? 'Modifique los datos del servicio seleccionado.'
          : 'Registre un servicio en el catálogo de la empresa.'
      }
    >
      <View style={[styles.frame, !!service && styles.editing]}>
        <FormRows
          fields={serviceFields}
          values={form}
          onChange={change => setForm(now => ({...now, ...change}))}
          isDisabled={isSaving}
        />
        <View style={styles.buttons}>
          <CustomButton
            variant="green"
            title={service ? 'Guardar cambios' : 'Crear servicio'}
            disabled={isSaving}
            onPress={handleSave}
          />
          <CustomButton title="Cancelar" onPress={onClose} style={styles.cancel} />
        </View>
      </View>
    </PanelCard>
  )
}

/** The server may answer nothing: then nothing was saved. */
async function saveService(companyKey: string, service: CompanyService | null, form: ServiceForm) {
  const saved = await (service
    ? updateCompanyService(service.id, toServiceChange(companyKey, service, form))
    : addCompanyService(toServiceInput(companyKey, form)))
  if (!saved) throw new Error(REFUSED)
  return saved
}

const styles = StyleSheet.create({
  frame: {gap: 18, padding: 14, borderRadius: 10, borderWidth: 1, borderColor: '#e2e8f0'},
  editing: {borderColor: '#2563eb'},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', gap: 12},
  cancel: {backgroundColor: '#64748b'},
})
