/*
 * Edits the start-up screen's texts, colours and logo, and previews the real boot component at a
 * reduced size. The section binds the splashTheme block to a switch and a list of folds; the logo
 * view and the preview take no props, so they read the current form from the look store
 * themselves.
 */
import {StyleSheet, View} from 'react-native'
import {BootSplashScreen} from '../../home/BootSplashScreen'
import {pickLogoUrl} from '../../theme/pickLogoUrl'
import {type SplashThemeForm, splashFieldsFromForm, splashPropsFromTheme} from '../../theme/splashTheme'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {usePanel} from '../panelContext'
import {LogoView} from './LogoView'
import {type LookFold, LookFolds} from './LookFolds'
import {useLookBlock} from './useLookBlock'

const mainLogo: FormField<SplashThemeForm>[] = [
  {name: 'useMainLogo', kind: 'switch', label: 'Usar logo del tema principal si no indica otro'},
]

/**
 * Built while the module loads, before the two components below are reached. This works because
 * function declarations are hoisted; as const arrow functions, MainLogo and SplashPreview would
 * throw here.
 */
const folds: LookFold<SplashThemeForm>[] = [
  {
    title: 'Textos y colores',
    fields: [
      {name: 'splashText', label: 'Texto de carga', placeholder: 'Ej. Cargando contenido…'},
      {name: 'splashBackgroundColor', kind: 'color', isHalf: true, label: 'Color de fondo'},
      {name: 'splashTextColor', kind: 'color', isHalf: true, label: 'Color del texto'},
      {name: 'splashSpinnerColor', kind: 'color', isHalf: true, label: 'Color del indicador de carga'},
    ],
  },
  {
    title: 'Logo de arranque',
    subtitle: 'URL o archivo. Si hay imagen, se muestra en lugar del solo texto.',
    Content: MainLogo,
    fields: [
      {
        name: 'splashLogoUrl',
        kind: 'image',
        label: 'URL del logo (splashLogoUrl)',
        picture: {buttonLabel: 'Cargar imagen del logo', caption: 'Vista del logo:'},
        // Applies to an emptied address too, so clearing the field leaves the main logo off until
        // its switch is turned on again.
        alsoSets: () => ({useMainLogo: false}),
      },
      {
        name: 'logoSize',
        label: 'Tamaño del logo (px, 0 = automático en la app)',
        keyboard: 'number-pad',
        placeholder: 'Ej. 140',
        // Zero means automatic and is shown as an empty box.
        read: ({logoSize}) => (logoSize > 0 ? logoSize : ''),
        // Keeps digits alone: '140px' becomes 140, and an empty box becomes Number('') = 0, the
        // automatic size.
        alsoSets: typed => ({logoSize: Number(String(typed).replace(/\D/g, ''))}),
      },
    ],
  },
  {title: 'Vista previa del arranque', isClosed: true, Content: SplashPreview},
]

export function PanelSplashThemeSection() {
  const splash = useLookBlock('splashTheme')
  return (
    <PanelCard
      title="Pantalla de arranque"
      help="Opcional. Los colores y textos se guardan al pulsar «Guardar personalización» (más abajo en la misma página). Si un campo queda vacío, la app no fuerza ese estilo."
    >
      <View style={styles.switch}>
        <FormRows fields={mainLogo} {...splash} />
      </View>
      <LookFolds folds={folds} {...splash} />
    </PanelCard>
  )
}

function MainLogo() {
  const {themeForm} = useLookStore()
  const {splashLogoUrl, useMainLogo} = themeForm.splashTheme
  // An empty url makes LogoView draw nothing, so the picture appears just while the main logo
  // stands in.
  const isShown = useMainLogo && !pickLogoUrl(splashLogoUrl)
  return <LogoView caption="Vista del logo:" url={isShown ? pickLogoUrl(themeForm.logoUrl) : ''} />
}

function SplashPreview() {
  const {companyKey} = usePanel()
  const {themeForm} = useLookStore()
  const {appName, welcomeText, secondaryText} = themeForm
  const splash = splashPropsFromTheme(splashFieldsFromForm(themeForm.splashTheme, themeForm))
  // A welcome text of blanks trims to '' and gives way to secondaryText.
  const text = splash.text || welcomeText.trim() || secondaryText
  return (
    <View role="img" aria-label="Vista previa del arranque" style={styles.preview}>
      <View style={styles.screen}>
        <BootSplashScreen splash={{...splash, text, appName, companyKey}} loading />
      </View>
    </View>
  )
}

/** The largest logo with every line takes 480 points. */
const SCALE = 0.58

/**
 * The screen is laid out enlarged and then shrunk: 280 / 0.58 is about 483 points high and 100 /
 * 0.58 about 172% wide, and scaling by 0.58 from the top left corner brings both back to the
 * frame's size.
 */
const styles = StyleSheet.create({
  switch: {marginBottom: 12},
  preview: {height: 280, overflow: 'hidden', borderRadius: 12, borderWidth: 1, borderColor: '#d7dee8'},
  screen: {
    width: `${100 / SCALE}%`,
    height: 280 / SCALE,
    transformOrigin: 'top left',
    transform: [{scale: SCALE}],
  },
})
