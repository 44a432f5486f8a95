/*
 * Draws the preview that stands below the editors, choosing it by the page that is open. Login and
 * access screens are drawn directly from the shared theme form, as is the player mock, so an edit
 * shows with the next render. The complete app is different: it runs as a web page in a frame,
 * whose reference and load handler belong to the look store. PreviewBox gives them all the same
 * heading and border, and PreviewChips switches between the views of one page.
 */
import {type ReactNode, useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {PageFrame} from '../../platform/PageFrame'
import {readPageAddress} from '../../platform/pageAddress'
import {resolveAccessScreen} from '../../theme/accessScreens'
import {resolveAuthLoginConfig} from '../../theme/authLoginConfig'
import {CompanyAccessScreen} from '../../theme/CompanyAccessScreen'
import {AuthLoginScreen} from '../../ui/login/AuthLoginScreen'
import {space} from '../../ui/tokens'
import type {Client} from '../companyOperations'
import {useLookStore} from '../look/lookContext'
import {usePanel, usePanelStyles} from '../panelContext'
import {PanelPlayerChromeMock} from './PanelPlayerChromeMock'
import type {PersonalizationSubTab} from './subTabs'

/**
 * The keys are the values of the state below and the texts are what the chips show. The chips
 * follow the order of the keys, so «Reproductor» comes first.
 */
const appViews = {player: 'Reproductor', app: 'App completa'}
/**
 * These keys go straight to resolveAccessScreen, so a new one needs a screen there, not just a
 * label.
 */
const accessScreens = {offline: 'Sin internet', geofence: 'IP bloqueada'}

/** What the viewers will see of the look as it is being edited. */
export function PersonalizacionLivePreview({kind}: {kind: PersonalizationSubTab}) {
  const {themeForm} = useLookStore()
  const {hasGeofencing} = usePanel()
  // Both choices are declared before the first return although each serves one kind only: hooks
  // must run in the same order on every render, and kind can change between two of them.
  const [appView, setAppView] = useState<keyof typeof appViews>('player')
  const [accessScreen, setAccessScreen] = useState<keyof typeof accessScreens>('offline')

  if (kind === 'login') {
    return (
      <PreviewBox
        title="Login"
        hint="Cambia al editar textos, logo o colores. Lo verán sus clientes con modo Login."
      >
        <LoginPreview />
      </PreviewBox>
    )
  }
  if (kind === 'mensajes') {
    // The warning concerns only the geofence screen but stays in the header for both. It is a
    // note, not a lock: the blocked screen can be edited and viewed while geofencing is off.
    return (
      <PreviewBox
        title="Pantallas"
        hint="Usa los colores del tema (App y bienvenida). Cambie textos o el color principal y la previsualización se actualiza."
        header={
          !hasGeofencing && (
            <Text style={styles.warning}>
              Geofencing inactivo: la pantalla azul se usará cuando lo active en Developer.
            </Text>
          )
        }
      >
        <View style={styles.bar}>
          <PreviewChips
            label="Pantalla"
            options={accessScreens}
            value={accessScreen}
            onChange={setAccessScreen}
          />
        </View>
        <CompanyAccessScreen {...resolveAccessScreen(themeForm, accessScreen)} />
      </PreviewBox>
    )
  }
  // Reached by the app page and also by categories and channel logos, which have no preview of
  // their own. Only the player mock has its own height; the framed app needs the fixed one.
  const isPlayer = appView === 'player'
  return (
    <PreviewBox
      title={isPlayer ? 'Reproductor' : 'App'}
      isDrawing={isPlayer}
      hint={
        isPlayer
          ? 'Maqueta sin vídeo: al cambiar colores del reproductor se actualiza al instante.'
          : 'La app completa refleja colores y módulos (borrador). Puede quedarse en «Cargando…» si no hay stream.'
      }
      header={<PreviewChips label="Vista" options={appViews} value={appView} onChange={setAppView} />}
    >
      {isPlayer ? <PanelPlayerChromeMock themeForm={themeForm} /> : <PanelHomePreview />}
    </PreviewBox>
  )
}

type PreviewBoxProps = {
  title: string
  hint: string
  header?: ReactNode
  /** What is shown has a height of its own; anything else gets a phone's. */
  isDrawing?: boolean
  children: ReactNode
}

/**
 * Without isDrawing the frame is 600 high. Content that merely fills its parent, such as a web
 * page, would otherwise have no height to fill, since the frame style neither grows nor shrinks.
 */
function PreviewBox({title, hint, header, isDrawing, children}: PreviewBoxProps) {
  const look = usePanelStyles()
  return (
    <View
      role="region"
      aria-label="Vista previa en vivo"
      style={[look.personalizationPreviewCol, styles.box]}
    >
      <View style={look.personalizationPreviewHeader}>
        <Text style={look.personalizationPreviewTitle}>{`Vista previa en vivo · ${title}`}</Text>
        <Text style={look.personalizationPreviewHint}>{hint}</Text>
        {header}
      </View>
      <View style={[look.personalizationPreviewFrame, styles.frame, !isDrawing && styles.phone]}>
        {children}
      </View>
    </View>
  )
}

/**
 * Key ties the three together: value and onChange accept only keys of options, so a state setter
 * can be passed as it is.
 */
type PreviewChipsProps<Key extends string> = {
  label: string
  options: Record<Key, string>
  value: Key
  onChange: (key: Key) => void
}

function PreviewChips<Key extends string>({label, options, value, onChange}: PreviewChipsProps<Key>) {
  return (
    <View role="radiogroup" aria-label={label} style={styles.chips}>
      {(Object.keys(options) as Key[]).map(key => {
        // Drives both aria-checked and the styles, so what is announced and what is seen can't
        // differ.
        const isChosen = key === value
        return (
          <Pressable
            key={key}
            role="radio"
            aria-checked={isChosen}
            onPress={() => onChange(key)}
            style={[styles.chip, isChosen && styles.chosen]}
          >
            <Text style={[styles.chipText, isChosen && styles.chosenText]}>{options[key]}</Text>
          </Pressable>
        )
      })}
    </View>
  )
}

function LoginPreview() {
  const {themeForm} = useLookStore()
  // It shows what is being made, also while the company still uses the platform's own.
  const loginTheme = {...themeForm.loginTheme, enabled: true}
  // The palette and the logo are taken out because the screen receives them differently: one under
  // another name, the other with fallbacks. An empty resolved logo gives way to the login's own,
  // and that to the general one. The remaining texts are passed on unchanged.
  const {palette, logoUrl, ...texts} = resolveAuthLoginConfig({...themeForm, loginTheme}, 'tv')
  return (
    <AuthLoginScreen
      compact
      previewMode
      variant="tv"
      {...texts}
      customPalette={palette}
      logoUrl={logoUrl || loginTheme.logoUrl || themeForm.logoUrl}
    />
  )
}

/** The company's own web app, with what isn't saved yet. */
function PanelHomePreview() {
  const {company, previewIframeRef, onPreviewIframeLoad} = useLookStore()
  // Made from the company alone. Edits to the draft don't alter the address, so typing doesn't
  // make the frame load the page again.
  const src = buildPreviewAddress(company)
  if (!src) {
    return (
      <Text style={styles.notice}>
        La vista previa en vivo del home está disponible en la versión web del panel. Configure
        TOVIX_WEB_ORIGIN, el origen público de la app web, para verla aquí.
      </Text>
    )
  }
  return (
    <PageFrame ref={previewIframeRef} src={src} title="Vista previa App TV" onLoad={onPreviewIframeLoad} />
  )
}

/** On this page's own site: only there can the web app read the draft. Empty on devices. */
function buildPreviewAddress({companyToken, clientKey}: Client): string {
  const page = readPageAddress()
  // Trimming comes before the choice, so a token of blanks counts as missing: '  ' with client key
  // 'a&b' gives 'a&b', which the next line encodes as 'a%26b' to keep it one parameter. With
  // neither, the key is left empty.
  const companyKey = companyToken?.trim() || clientKey?.trim() || ''
  return page ? `${page.origin}/?companyKey=${encodeURIComponent(companyKey)}&tovix_preview=1` : ''
}

/**
 * In PreviewBox, box, frame and phone come after the panel's shared styles and override them: the
 * column takes the full width, and the frame follows its content unless phone sets the height.
 */
const styles = StyleSheet.create({
  box: {flexBasis: 'auto', width: '100%', marginBottom: space.xxl},
  phone: {height: 600},
  frame: {flexGrow: 0, flexShrink: 0, flexBasis: 'auto'},
  bar: {padding: 10, backgroundColor: '#111a2c'},
  warning: {color: '#fbbf24', fontSize: 12, lineHeight: 17},
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 6},
  chip: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 999,
    borderWidth: 1,
    borderColor: '#2f374d',
  },
  chosen: {borderColor: '#60a5fa', backgroundColor: '#1d3a6b'},
  chipText: {color: '#94a3b8', fontSize: 13, fontWeight: '600'},
  chosenText: {color: '#f8fafc'},
  notice: {margin: 24, color: '#cbd5e1', fontSize: 14, lineHeight: 20, textAlign: 'center'},
})
