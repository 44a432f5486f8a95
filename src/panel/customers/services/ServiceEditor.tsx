import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {isLostChange} from '../../../config/lostChanges'
import {appAlert} from '../../../ui/appAlert'
import {CustomButton} from '../../../ui/CustomButton'
import {useTellUser} from '../../../ui/console/serverData'
import {FormRows} from '../../../ui/form/FormRows'
import {findMade} from '../../findMade'
import {PanelCard} from '../../PanelCard'
import {
  addCompanyService,
  type CompanyService,
  fetchCompanyServiceCatalog,
  updateCompanyService,
} from '../companyServices'
import {type ServiceForm, serviceFields, toServiceChange, toServiceForm, toServiceInput} from './serviceForm'

type ServiceEditorProps = {
  companyKey: string
  /** Null for a new one. */
  service: CompanyService | null
  /** What the catalogue held before a try without an answer. */
  before: readonly CompanyService[] | undefined
  onLost: () => void
  onSaved: (saved: CompanyService) => void
  onClose: () => void
}

const REFUSED = 'No se pudo guardar el servicio'

export function ServiceEditor({companyKey, service, before, onLost, onSaved, onClose}: ServiceEditorProps) {
  const [form, setForm] = useState(() => toServiceForm(service))
  const [isSaving, setIsSaving] = useState(false)
  const {tell, tellFailure} = useTellUser()

  const handleSave = async () => {
    if (!form.nombre.trim()) return appAlert('Datos incompletos', 'Indique el nombre del servicio')
    setIsSaving(true)
    try {
      const saved = await saveService(companyKey, service, form, before)
      if (service) tell('Guardado', 'Servicio actualizado correctamente.')
      else tell('Creado', 'Servicio registrado en el catálogo.')
      onSaved(saved)
    } catch (error) {
      setIsSaving(false)
      if (isLostChange(error)) onLost()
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

/** The service that a try without an answer has made. Under another name the form holds the next one. */
async function findMadeService(
  companyKey: string,
  {nombre}: ServiceForm,
  before?: readonly CompanyService[],
) {
  if (!before) return null
  const services = await fetchCompanyServiceCatalog(companyKey, {includeInactive: true})
  return findMade(services, before, made => made.nombre.trim() === nombre.trim()) ?? null
}

/** The server may answer nothing: then nothing was saved. */
async function saveService(
  companyKey: string,
  service: CompanyService | null,
  form: ServiceForm,
  before?: readonly CompanyService[],
) {
  const known = service ?? (await findMadeService(companyKey, form, before))
  const saved = await (known
    ? updateCompanyService(known.id, toServiceChange(companyKey, known, form))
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
