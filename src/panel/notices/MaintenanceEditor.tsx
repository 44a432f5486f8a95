import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {resolveThemePaletteForAccess} from '../../theme/accessScreens'
import {CompanyAccessScreen} from '../../theme/CompanyAccessScreen'
import {listOversizedImages} from '../../theme/listOversizedImages'
import {type NotificationsConfigForm, resolveMaintenanceScreen} from '../../theme/notificationsConfig'
import {pickLogoUrl} from '../../theme/pickLogoUrl'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {appAlert} from '../../ui/appAlert'
import {CustomButton} from '../../ui/CustomButton'
import {useTellUser} from '../../ui/console/serverData'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import type {Client} from '../companyOperations'
import type {ThemeForm} from '../look/themeForm'
import {PanelCard} from '../PanelCard'
import {FoldSection} from '../personalization/FoldSection'

type MaintenanceLook = Pick<
  ThemeForm,
  'notificationsConfig' | 'logoUrl' | 'primaryColor' | 'secondaryColor' | 'backgroundColor' | 'textColor'
>

export type MaintenanceEditorProps = {
  company: Pick<Client, 'id'>
  companyKey: string
  themeForm: MaintenanceLook
  patchTheme: (patch: {notificationsConfig: Partial<NotificationsConfigForm>}) => void
  maintenanceModeActive: boolean
  setMaintenanceModeActive: (isOn: boolean) => void
  /** The switch is on its way to the server. */
  isSwitching?: boolean
  /** Saves the screen, and the switch where it waits for that. Answers whether the maintenance is on by then. */
  saveMaintenance: () => Promise<boolean>
}

const describeSaved = (isOn: boolean) =>
  isOn
    ? 'Mantenimiento activo: los clientes verán la pantalla configurada.'
    : 'Configuración de notificaciones y mantenimiento guardada.'

type Fields = readonly FormField<NotificationsConfigForm>[]

const textFields: Fields = [
  {name: 'inheritThemeColors', kind: 'switch', label: 'Usar colores del tema principal'},
  {name: 'maintenanceTitle', label: 'Título'},
  {name: 'maintenanceMessage', kind: 'longText', label: 'Mensaje'},
]

const listImageFields = (logoUrl: string | null): Fields => [
  {
    name: 'maintenanceUseThemeLogo',
    kind: 'switch',
    label: 'Usar logo del tema si no hay imagen propia',
    alsoSets: isOn => (isOn ? {maintenanceImageUrl: ''} : {}),
  },
  {
    name: 'maintenanceImageUrl',
    kind: 'image',
    label: 'URL de imagen',
    picture: {aspect: [4, 3], buttonLabel: 'Cargar imagen del logo'},
    alsoSets: () => ({maintenanceUseThemeLogo: false}),
    hint: ({maintenanceImageUrl, maintenanceUseThemeLogo}) =>
      !pickLogoUrl(maintenanceImageUrl) && maintenanceUseThemeLogo && pickLogoUrl(logoUrl)
        ? 'Se usará el logo del tema.'
        : '',
  },
]

/** An empty colour shows the one that takes its place. */
const listColorFields = (background: string): Fields => [
  {
    name: 'maintenanceBgColor',
    kind: 'color',
    isHalf: true,
    label: 'Color de fondo',
    placeholder: background,
  },
  {
    name: 'maintenanceTextColor',
    kind: 'color',
    isHalf: true,
    label: 'Color del texto',
    placeholder: '#FFFFFF',
  },
]

export function MaintenanceEditor({
  company,
  companyKey,
  themeForm,
  patchTheme,
  maintenanceModeActive,
  setMaintenanceModeActive,
  isSwitching = false,
  saveMaintenance,
}: MaintenanceEditorProps) {
  const [isSaving, setIsSaving] = useState(false)
  const {tell, tellFailure} = useTellUser()
  const screen = themeForm.notificationsConfig
  const change = (notificationsConfig: Partial<NotificationsConfigForm>) => patchTheme({notificationsConfig})

  const save = async () => {
    if (!company.id || !companyKey.trim()) return appAlert('Error', 'Empresa no identificada')
    if (listOversizedImages({notificationsConfig: screen}).length) {
      appAlert('Archivo demasiado grande', 'Use una imagen más pequeña o pegue una URL https.')
      return
    }
    setIsSaving(true)
    try {
      tell('Guardado', describeSaved(await saveMaintenance()))
    } catch (error) {
      tellFailure('saveMaintenance', error, 'No se pudo guardar')
    }
    setIsSaving(false)
  }

  return (
    <>
      <PanelCard
        title="Modo mantenimiento"
        help="Cuando está activo, los clientes de la app TV solo ven la pantalla personalizada (no el contenido IPTV)."
      >
        <AppSwitchRow
          label="Activar mantenimiento para clientes TV"
          value={maintenanceModeActive}
          onValueChange={setMaintenanceModeActive}
          disabled={isSwitching}
        />
      </PanelCard>
      <PanelCard
        title="Pantalla de mantenimiento"
        help="Título, mensaje, colores e imagen que verán sus clientes mientras el mantenimiento esté activo."
      >
        <View style={styles.form}>
          <FormRows fields={textFields} values={screen} onChange={change} />
          <FoldSection title="Imagen de la pantalla">
            <FormRows fields={listImageFields(themeForm.logoUrl)} values={screen} onChange={change} />
          </FoldSection>
          {!screen.inheritThemeColors && (
            <FormRows
              fields={listColorFields(resolveThemePaletteForAccess(themeForm).secondary)}
              values={screen}
              onChange={change}
            />
          )}
          <CustomButton
            variant="green"
            title={isSaving ? 'Guardando…' : 'Guardar mantenimiento'}
            disabled={isSaving}
            onPress={save}
            style={styles.save}
          />
        </View>
      </PanelCard>
      <PanelCard title="Vista previa" help="Así verán la pantalla sus clientes con mantenimiento activo.">
        <View style={styles.preview}>
          <CompanyAccessScreen {...resolveMaintenanceScreen(themeForm)} />
        </View>
      </PanelCard>
    </>
  )
}

const styles = StyleSheet.create({
  form: {gap: 18},
  save: {alignSelf: 'flex-start'},
  preview: {
    height: 360,
    overflow: 'hidden',
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#d7dee8',
  },
})
