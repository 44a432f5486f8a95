/*
 * Edits the app's login screen: wording, logo, help texts and colours. Fields are listed as data
 * and drawn as a few switches followed by folds, with a summary of the current title, button and
 * logo above them. Values come from the loginTheme block of the look store, and edits return to it
 * through one wrapper that also marks the login as enabled. Saving is a separate step with its own
 * button.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {LoginThemeForm} from '../../theme/loginTheme'
import {pickLogoUrl} from '../../theme/pickLogoUrl'
import {FieldNote} from '../../ui/form/FieldNote'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {usePanelStyles} from '../panelContext'
import {type LookFold, LookFolds} from './LookFolds'
import {SaveLookButton} from './SaveLookCard'
import {useLookBlock} from './useLookBlock'

/**
 * Two of these steer the folds below: inheritColors hides the colours, and useMainLogo can bring
 * up the logo note.
 */
const switches: FormField<LoginThemeForm>[] = [
  {name: 'inheritColors', kind: 'switch', label: 'Usar colores del tema principal'},
  {name: 'useMainLogo', kind: 'switch', label: 'Usar logo del tema principal si no indica otro'},
  {name: 'showPlatformFooter', kind: 'switch', label: 'Mostrar pie «Plataforma Lumatrix»'},
]

/**
 * Shared by the three help texts, so they leave the form together when the button is off; their
 * values are not cleared here.
 */
const hasHelp = ({showHelpButton}: LoginThemeForm) => showHelpButton

function listFolds(appName: string): LookFold<LoginThemeForm>[] {
  return [
    {
      title: 'Marca y logo',
      Content: MainLogoNote,
      fields: [
        {name: 'appName', label: 'Nombre en pantalla', placeholder: appName || 'Ej. Mi TV'},
        {
          name: 'logoUrl',
          kind: 'image',
          label: 'URL logo login',
          picture: {buttonLabel: 'Cargar imagen del logo', caption: 'Vista del logo cargado:'},
          // A typed address leaves the switch as it is: it counts only while there is no address.
          alsoSets: url => (/^data:/i.test(String(url)) ? {useMainLogo: false} : {}),
        },
      ],
    },
    {
      title: 'Textos',
      fields: [
        {name: 'titleTv', label: 'Título'},
        {
          name: 'subtitleTv',
          kind: 'longText',
          label: 'Subtítulo (opcional, no se muestra en TV)',
          placeholder: 'Deje vacío para login simple en la app',
        },
        {name: 'submitLabelTv', label: 'Botón'},
      ],
    },
    {
      title: 'Campos usuario / contraseña',
      subtitle: 'En TV solo se usan los placeholders (sin etiquetas encima).',
      isClosed: true,
      fields: [
        {name: 'usernameLabel', label: 'Etiqueta usuario (panel)'},
        {name: 'usernamePlaceholder', label: 'Placeholder usuario'},
        {name: 'passwordLabel', label: 'Etiqueta contraseña'},
        {name: 'passwordPlaceholder', label: 'Placeholder contraseña'},
      ],
    },
    {
      title: 'Botón de ayuda y soporte',
      isClosed: true,
      fields: [
        {name: 'showHelpButton', kind: 'switch', label: 'Mostrar botón de ayuda'},
        {name: 'helpButtonText', label: 'Texto del botón', placeholder: 'Ayuda', isShown: hasHelp},
        {
          name: 'helpModalTitle',
          label: 'Título del modal de ayuda',
          placeholder: '¿No tienes tus credenciales?',
          isShown: hasHelp,
        },
        {
          name: 'helpModalText',
          kind: 'longText',
          label: 'Contenido de ayuda',
          placeholder: 'Escriba los detalles de contacto...',
          isShown: hasHelp,
        },
      ],
    },
    {
      title: 'Colores del login',
      isClosed: true,
      // While the theme's colours are inherited the whole fold is left out; the colours entered
      // before are not reset here.
      isShown: ({inheritColors}) => !inheritColors,
      fields: [
        {name: 'pageBgColor', kind: 'color', isHalf: true, label: 'Fondo página'},
        {name: 'cardBgColor', kind: 'color', isHalf: true, label: 'Fondo tarjeta'},
        {name: 'accentColor', kind: 'color', isHalf: true, label: 'Acento'},
        {name: 'buttonColor', kind: 'color', isHalf: true, label: 'Botón'},
      ],
    },
  ]
}

export function PanelLoginThemeSection() {
  const {themeForm} = useLookStore()
  // onChange is wrapped below before use; passing it on directly would send an edit without
  // setting enabled.
  const {values, onChange} = useLookBlock('loginTheme')
  // The first change switches the company's own login on.
  const change = (changes: Partial<LoginThemeForm>) => onChange({...changes, enabled: true})
  return (
    <>
      <PanelCard
        title="Login de la app"
        help="Su empresa tiene modo de acceso «Login». Aquí configura la pantalla que verá cada cliente al entrar con usuario y contraseña. La vista previa en vivo está a la derecha (web)."
      >
        <Summary login={values} />
        <View style={styles.switches}>
          <FormRows fields={switches} values={values} onChange={change} />
        </View>
        <LookFolds folds={listFolds(themeForm.appName)} values={values} onChange={change} />
      </PanelCard>
      <PanelCard
        title="Guardar login"
        help="Pulse para aplicar la pantalla de acceso en la app de sus clientes."
      >
        <SaveLookButton />
      </PanelCard>
    </>
  )
}

function Summary({login}: {login: LoginThemeForm}) {
  // Shadows the module's own styles, so names inside Summary refer to the panel's shared sheet.
  const styles = usePanelStyles()
  // Keys become the visible labels, in this order. An empty title shows as a dash, but the logo
  // row always has text: its address, else the main logo's label, else 'Por defecto'.
  const rows = {
    Título: login.titleTv,
    Botón: login.submitLabelTv,
    Logo: login.logoUrl || (login.useMainLogo ? 'Logo del tema principal' : 'Por defecto'),
  }
  return (
    <View style={styles.loginModuleSummary}>
      {Object.entries(rows).map(([label, value]) => (
        <View key={label} style={styles.loginModuleSummaryRow}>
          <Text style={styles.loginModuleSummaryLabel}>{label}</Text>
          <Text numberOfLines={2} style={styles.loginModuleSummaryValue}>
            {value || '—'}
          </Text>
        </View>
      ))}
    </View>
  )
}

function MainLogoNote() {
  const {themeForm} = useLookStore()
  const {useMainLogo, logoUrl} = themeForm.loginTheme
  // Three conditions must meet: the switch is on, the login has no usable address of its own, and
  // the main theme has one.
  const isUsed = useMainLogo && !pickLogoUrl(logoUrl) && pickLogoUrl(themeForm.logoUrl)
  if (!isUsed) return null
  return (
    <FieldNote isAbove text="En la app se usará el logo del tema principal (pestaña App y bienvenida)." />
  )
}

const styles = StyleSheet.create({switches: {marginBottom: 12}})
