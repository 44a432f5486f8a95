/*
 * Edits what customers see when there is no connection or their network is not permitted,
 * including the texts, picture and colours of both screens. The fields are described as data:
 * small builders derive the names for one screen from its prefix, and the component feeds the
 * result to shared form rows and folds. Edits go through the accessScreens block, while the main
 * theme supplies the logo and palette that the two screens can borrow.
 */
import {StyleSheet, Text, View} from 'react-native'
import {type AccessScreensForm, resolveThemePaletteForAccess} from '../../theme/accessScreens'
import {pickLogoUrl} from '../../theme/pickLogoUrl'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {usePanel} from '../panelContext'
import {type LookFold, LookFolds} from './LookFolds'
import {useLookBlock} from './useLookBlock'

/**
 * This switch governs both screens: on, it hides the two colour folds and shows the theme's
 * colours instead.
 */
const colorSwitch: FormField<AccessScreensForm>[] = [
  {name: 'inheritThemeColors', kind: 'switch', label: 'Usar colores del tema (recomendado)'},
]

/**
 * The names double as prefixes of the form's keys, so a new one needs matching keys such as
 * offlineImageUrl and offlineBgColor.
 */
type Screen = 'offline' | 'geofence'

/** The picture that stands in for a screen's icon: its own, or the company's logo. */
function pictureFold(screen: Screen, title: string, noPictureHint: string, hasMainLogo: boolean) {
  // For 'geofence' the pair is geofenceImageUrl and geofenceUseThemeLogo; as const keeps the
  // literal types, which lets them stand as field names.
  const [image, logo] = [`${screen}ImageUrl`, `${screen}UseThemeLogo`] as const
  const fold: LookFold<AccessScreensForm> = {
    title,
    note: 'Sustituye el icono de la nube (o el de ubicación) por su imagen. Puede cargar un archivo o pegar una URL https.',
    fields: [
      {
        name: logo,
        kind: 'switch',
        label: 'Usar logo del tema principal si no hay imagen propia',
        // Turning the logo on clears the screen's own picture, since an address left there would
        // still win in the hint below. Turning it off leaves the address alone.
        alsoSets: isOn => (isOn ? {[image]: ''} : {}),
      },
      {
        name: image,
        kind: 'image',
        label: 'URL de la imagen',
        placeholder: 'https://… o deje vacío para el icono por defecto',
        picture: {buttonLabel: 'Cargar imagen del logo', caption: 'Vista de la imagen:'},
        // The other half of the pair: editing the address drops the theme logo, even when the edit
        // empties it.
        alsoSets: () => ({[logo]: false}),
        // A picture of the screen's own needs no hint. Without one, the theme logo is announced if
        // the switch is on and the main theme has a logo; the switch on without a logo still gives
        // noPictureHint.
        hint: values => {
          if (pickLogoUrl(values[image])) return ''
          return values[logo] && hasMainLogo ? 'Se usará el logo del tema principal.' : noPictureHint
        },
      },
    ],
  }
  return fold
}

/**
 * Builds the two colour fields of one screen, with the theme's primary colour as the background's
 * unset value and white as the text's. The fold starts open unless isClosed is passed.
 */
function colorFold(screen: Screen, title: string, primary: string, isClosed = false) {
  const [background, text] = [`${screen}BgColor`, `${screen}TextColor`] as const
  const fold: LookFold<AccessScreensForm> = {
    title,
    isClosed,
    isShown: ({inheritThemeColors}) => !inheritThemeColors,
    fields: [
      {name: background, kind: 'color', isHalf: true, label: 'Fondo de pantalla', unset: primary},
      {name: text, kind: 'color', isHalf: true, label: 'Color del texto', unset: '#FFFFFF'},
    ],
  }
  return fold
}

const offlineTexts: FormField<AccessScreensForm>[] = [
  {name: 'offlineTitle', label: 'Título'},
  {name: 'offlineMessage', kind: 'longText', label: 'Mensaje'},
]

const geofenceTexts: LookFold<AccessScreensForm> = {
  title: 'Texto de la pantalla',
  fields: [
    {name: 'geofenceTitle', label: 'Título'},
    {name: 'geofenceMessage', kind: 'longText', label: 'Mensaje para el cliente'},
  ],
}

export function PanelAccessMessagesSection() {
  const {hasGeofencing} = usePanel()
  const {themeForm} = useLookStore()
  const access = useLookBlock('accessScreens')
  // The main logo is tested here and passed down, because a field hint receives just the block's
  // values and cannot see the theme.
  const hasMainLogo = Boolean(pickLogoUrl(themeForm.logoUrl))
  const {primary} = resolveThemePaletteForAccess(themeForm)
  // One element placed in two cards; while the switch is off it is false, which React draws as
  // nothing.
  const themeColors = access.values.inheritThemeColors && <ThemeColorHint />
  return (
    <>
      <PanelCard
        title="Colores de las pantallas de acceso"
        help="Sin internet y red no autorizada usan la misma paleta que el resto de la personalización de la empresa."
      >
        <FormRows fields={colorSwitch} {...access} />
        {themeColors}
      </PanelCard>
      <PanelCard
        title="Sin conexión a internet"
        help="Mensaje que verán sus clientes si la app no puede conectarse. Vista previa a la derecha."
      >
        <View style={styles.texts}>
          <FormRows fields={offlineTexts} {...access} />
        </View>
        <LookFolds
          {...access}
          folds={[
            pictureFold(
              'offline',
              'Imagen (en lugar del icono de nube)',
              'Si no carga imagen, se muestra el icono de nube.',
              hasMainLogo,
            ),
            colorFold('offline', 'Colores (solo sin internet)', primary),
          ]}
        />
      </PanelCard>
      <PanelCard
        title="Red no autorizada (geofencing)"
        help={
          hasGeofencing
            ? 'Pantalla cuando la IP del cliente no está permitida. Vista previa a la derecha.'
            : 'Geofencing inactivo. Puede guardar el texto; se usará cuando lo active en Developer.'
        }
      >
        {!hasGeofencing && (
          <Text style={styles.warning}>
            Active geofencing en Developer para que esta pantalla se muestre a clientes fuera de red
            permitida.
          </Text>
        )}
        <LookFolds
          {...access}
          folds={[
            geofenceTexts,
            pictureFold(
              'geofence',
              'Imagen (en lugar del icono de ubicación)',
              'Si no carga imagen, se muestra el icono de ubicación.',
              hasMainLogo,
            ),
            colorFold('geofence', 'Colores (solo geofencing)', primary, true),
          ]}
        />
        {themeColors}
      </PanelCard>
    </>
  )
}

/**
 * Reads the palette from the store itself, so a change to the theme's colours redraws the samples.
 */
function ThemeColorHint() {
  const {themeForm} = useLookStore()
  const {primary, text} = resolveThemePaletteForAccess(themeForm)
  return (
    <View style={styles.hint}>
      <Text style={styles.hintText}>
        Colores tomados del tema (pestaña App y bienvenida). Cambie «Color principal» o «Color de texto» allí
        y la vista previa se actualiza.
      </Text>
      <View style={styles.samples}>
        <ColorSample label="Principal (fondo)" color={primary} />
        <ColorSample label="Texto del tema" color={text} />
      </View>
    </View>
  )
}

function ColorSample({label, color}: {label: string; color: string}) {
  return (
    <View style={styles.sample}>
      <View style={[styles.square, {backgroundColor: color}]} />
      <Text style={styles.hintText}>{label}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  texts: {marginBottom: 16},
  warning: {marginBottom: 12, color: '#b45309', fontSize: 13, lineHeight: 19},
  hint: {gap: 10, marginTop: 8, padding: 14, borderRadius: 8, backgroundColor: '#f1f5f9'},
  hintText: {color: '#475569', fontSize: 13, lineHeight: 19},
  samples: {flexDirection: 'row', flexWrap: 'wrap', gap: 16},
  sample: {flexDirection: 'row', alignItems: 'center', gap: 8},
  square: {width: 22, height: 22, borderRadius: 6, borderWidth: 1, borderColor: '#cbd5e1'},
})
