import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {AppTextInput} from '../../ui/AppTextInput'
import {appAlert} from '../../ui/appAlert'
import {useServerData, useTellUser} from '../../ui/console/serverData'
import {ChoiceChips} from '../../ui/form/ChoiceChips'
import {type CompanyService, fetchCompanyServiceCatalog} from './companyServices'
import type {CustomerRecord} from './customerRecords'
import {RegistryButton} from './RegistryButton'
import {RegistryDialog} from './RegistryDialog'
import {CR_COLORS, customerRegistryStyles} from './registryLook'
import {computeTotalScreens, DEFAULT_ALLOWED_SCREENS} from './screenLimits'
import {listAffiliationsTo, sellService} from './serviceUnits'
import type {LoginClienteEmpresa, ServiceAffiliation} from './tvUsers'

type AddCustomerServiceModalProps = {
  companyKey: string
  customer: CustomerRecord
  /** The first one gets the service. */
  tvUsers: readonly LoginClienteEmpresa[]
  onClose: () => void
  onSaved: () => void
}

const plural = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`

/** One more unit of a service, for another place that uses the same TV login. */
export function AddCustomerServiceModal({
  companyKey,
  customer,
  tvUsers,
  onClose,
  onSaved,
}: AddCustomerServiceModalProps) {
  const [chosenId, setChosenId] = useState<number | null>(null)
  const [location, setLocation] = useState('')
  const [isBusy, setIsBusy] = useState(false)
  const {tell} = useTellUser()
  const catalog = useServerData(
    companyKey,
    ['services', 'active'],
    () => fetchCompanyServiceCatalog(companyKey),
    {
      isEnabled: !!companyKey,
    },
  )
  const services = (!catalog.isError && catalog.data) || []
  const chosen = services.find(({id}) => id === chosenId) ?? (chosenId === null ? services[0] : undefined)
  const screensEach = Math.max(1, Number(chosen?.screensPerService) || DEFAULT_ALLOWED_SCREENS)
  const login = tvUsers.at(0)
  const preview = previewUnit(login?.serviceAffiliations ?? [], chosen, screensEach)

  const handleSubmit = async () => {
    const keys = {companyKey: companyKey.trim(), customerKey: customer.customerKey?.trim() ?? ''}
    if (!keys.companyKey || !keys.customerKey) {
      return appAlert('Error', 'Cliente sin clave interna. Guarde el registro primero.')
    }
    if (!chosen) return appAlert('Servicio requerido', 'Seleccione un servicio del catálogo.')
    if (!login?.usuarioCi) {
      return appAlert(
        'Sin acceso TV',
        'Este cliente no tiene usuario TV. Regístrelo con usuario y clave en Registro de clientes.',
      )
    }
    setIsBusy(true)
    const message = await sellService({...keys, login, service: chosen, location: location.trim()}).then(
      answer => {
        if (!answer) {
          tell(
            'Servicio agregado',
            `«${chosen.nombre}» ya se había agregado con el primer intento, así que no se agregó otra vez.`,
          )
          return ''
        }
        const units = answer.serviceUnits ?? preview.nextUnits
        const before = answer.previousAllowedScreens ?? preview.currentScreens
        const after = answer.allowedScreensTotal ?? preview.nextScreens
        tell(
          'Servicio agregado',
          `Mismo usuario TV: ${answer.loginUsuario || login.usuarioCi}. ${chosen.nombre}: ${plural(units, 'servicio')} · ${before} → ${after} pantallas.`,
        )
        return ''
      },
      error => readErrorMessage(error, 'No se pudo agregar el servicio'),
    )
    setIsBusy(false)
    if (message) return tell('Error', message)
    onSaved()
    onClose()
  }

  return (
    <RegistryDialog
      title="Agregar servicio adicional"
      maxWidth={480}
      foot={
        <>
          <RegistryButton title="Cancelar" disabled={isBusy} onPress={onClose} />
          <RegistryButton
            kind="Primary"
            title="Agregar servicio"
            busyTitle={isBusy && 'Guardando…'}
            disabled={isBusy || !login?.usuarioCi}
            onPress={handleSubmit}
          />
        </>
      }
      onClose={onClose}
    >
      <Text style={customerRegistryStyles.hint}>
        Para otra ubicación (ej. casa de un familiar). Se usa el mismo usuario y clave TV; cada servicio suma{' '}
        {plural(screensEach, 'pantalla')} más (3 pant. = 1 servicio, 6 pant. = 2 servicios, etc.).
      </Text>
      <View>
        <Text style={customerRegistryStyles.caption}>Cliente</Text>
        <Text style={styles.text}>{customer.fullName || '—'}</Text>
      </View>
      {login?.usuarioCi ? (
        <View style={styles.box}>
          <Text style={styles.text}>
            Usuario TV (sin cambios): <Text style={styles.bold}>{login.usuarioCi}</Text>
          </Text>
          <Text style={customerRegistryStyles.hint}>La misma clave sirve en todas las ubicaciones.</Text>
        </View>
      ) : (
        <Text style={customerRegistryStyles.warning}>
          Este cliente aún no tiene acceso TV. Créelo con usuario y clave antes de agregar servicios.
        </Text>
      )}
      <View style={{gap: 8}}>
        <Text style={customerRegistryStyles.caption}>Servicio</Text>
        {services.length > 0 ? (
          <ChoiceChips
            label="Servicio"
            options={services.map(({id, nombre, screensPerService}) => ({
              value: id,
              label: `${nombre} (${screensPerService} pant./servicio)`,
            }))}
            value={chosen?.id}
            onChange={id => setChosenId(id as number)}
          />
        ) : catalog.isError && !catalog.isFetching ? (
          <View style={customerRegistryStyles.line}>
            <Text role="alert" style={customerRegistryStyles.warning}>
              No se pudieron cargar los servicios.
            </Text>
            <RegistryButton isSmall title="Reintentar" onPress={() => void catalog.refetch()} />
          </View>
        ) : (
          <Text style={customerRegistryStyles.warning}>
            {catalog.isFetching ? 'Cargando catálogo…' : 'Cree servicios en /panel → Servicios.'}
          </Text>
        )}
      </View>
      {chosen && (
        <View style={[styles.box, styles.preview]}>
          <Text style={styles.text}>
            {chosen.nombre}: {preview.currentUnits} → {plural(preview.nextUnits, 'servicio')}
          </Text>
          <Text style={styles.text}>
            Pantallas totales: {preview.currentScreens} → {preview.nextScreens}
          </Text>
        </View>
      )}
      <View style={{gap: 6}}>
        <Text style={customerRegistryStyles.caption}>Ubicación / referencia (opcional)</Text>
        <AppTextInput
          aria-label="Ubicación / referencia (opcional)"
          value={location}
          onChangeText={setLocation}
          placeholder="Ej. Casa de la mamá"
        />
      </View>
    </RegistryDialog>
  )
}

/** What a further unit would change. */
export function previewUnit(
  affiliations: readonly ServiceAffiliation[],
  service: CompanyService | undefined,
  screensEach: number,
) {
  const currentScreens = computeTotalScreens(affiliations)
  if (!service) return {currentScreens, nextScreens: currentScreens, currentUnits: 0, nextUnits: 1}
  const own = listAffiliationsTo(service, affiliations)
  const currentUnits = own.reduce((sum, {quantity}) => sum + (Number(quantity) || 0), 0)
  const nextUnits = currentUnits + 1
  const others = affiliations.filter(affiliation => !own.includes(affiliation))
  const nextScreens = computeTotalScreens([...others, {screensPerService: screensEach, quantity: nextUnits}])
  return {currentScreens, nextScreens, currentUnits, nextUnits}
}

const styles = StyleSheet.create({
  text: {color: CR_COLORS.textPrimary, fontSize: 14, lineHeight: 20},
  bold: {fontWeight: '700'},
  box: {gap: 2, padding: 12, borderRadius: 10, backgroundColor: '#f1f5f9'},
  preview: {backgroundColor: '#ecfdf5'},
})
