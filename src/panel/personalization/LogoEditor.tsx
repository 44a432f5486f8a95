/*
 * Lets an administrator pick, type, convert or remove the company's logo. The logo itself lives in
 * the look's store; only the progress flags and the error are kept here. Picking, converting and
 * removing go through `changeLogo`, which saves at once, whereas typing only patches the form.
 * Which preview, hint and warning appear is worked out from the logo's address at each rendering.
 */
import {useState} from 'react'
import {ActivityIndicator, Image, Pressable, StyleSheet, Text, View} from 'react-native'
import {readErrorMessage} from '../../config/readErrorMessage'
import {AppTextInput} from '../../ui/AppTextInput'
import {CustomButton} from '../../ui/CustomButton'
import {useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'
import {FieldLabel} from '../../ui/FieldLabel'
import {FieldNote} from '../../ui/form/FieldNote'
import {PictureButton} from '../../ui/form/PictureButton'
import {useLookStore} from '../look/lookContext'
import {
  isEmbeddedPanelLogoUrl,
  isJpegEmbeddedPanelLogoUrl,
  isPngEmbeddedPanelLogoUrl,
  panelLogoEmbeddedHint,
  panelLogoTextInputValue,
  preparePanelLogoForSave,
} from '../look/panelLogo'

/**
 * Serves as the visible label and as the input's accessible name, so both stay the same.
 */
const label = 'Dirección web de la imagen del logo'
const UNSAVED = 'No se pudo guardar el logo'
const isJpegAddress = (url: string) => /^https?:\/\/.+\.jpe?g/i.test(url)

/** A picked logo, a removed one and a converted one are saved at once; a typed address waits for the look's save. */
export function LogoEditor() {
  const {themeForm, patchTheme, onLogoPersist} = useLookStore()
  const [isSaving, setIsSaving] = useState(false)
  const [isConverting, setIsConverting] = useState(false)
  const [error, setError] = useState('')
  const {tellFailure} = useTellUser()
  const isHere = useIsHere()
  // Trimmed for the checks and the preview; the input gets the form's own value, so typing isn't
  // disturbed.
  const logo = themeForm.logoUrl?.trim() ?? ''
  const isEmbedded = isEmbeddedPanelLogoUrl(logo)
  const isJpeg = isJpegEmbeddedPanelLogoUrl(logo)

  // Null removes the logo. A failure is caught here and shown, so the promise still resolves and
  // callers can't tell from it whether the save succeeded.
  const changeLogo = async (url: string | null) => {
    setError('')
    setIsSaving(true)
    await onLogoPersist(url).catch(failure => {
      setError(readErrorMessage(failure, UNSAVED))
      // The note under the logo is of no use to someone who has left the page, so the failure is
      // then told separately.
      if (!isHere()) tellFailure('persistPanelLogoUrl', failure, UNSAVED)
    })
    // Reached after a failure as well, since the `catch` above has dealt with it; otherwise the
    // saving note would stay.
    setIsSaving(false)
  }
  const convertLogo = async () => {
    setIsConverting(true)
    const converted = await preparePanelLogoForSave(logo)
    // Without a converted picture nothing is saved and the present logo stays. `isConverting`
    // covers the save as well, so the button can't be pressed again until both are done.
    if (converted) await changeLogo(converted)
    setIsConverting(false)
  }

  return (
    <View style={styles.editor}>
      <View>
        <FieldLabel text={label} />
        <FieldNote text="Pegue aquí el enlace que le da su diseñador o su almacenamiento en la nube. Si no tiene uno, puede dejarlo vacío." />
      </View>
      <View style={styles.start}>
        <PictureButton label="Cargar imagen del logo" rule={{aspect: [4, 3]}} onPick={changeLogo} />
      </View>
      {isEmbedded && (
        <View style={styles.frame}>
          <Image source={{uri: logo}} resizeMode="contain" aria-label="Logo" style={styles.picture} />
          <FieldNote text={panelLogoEmbeddedHint(logo)} />
          <FieldNote
            text={
              isPngEmbeddedPanelLogoUrl(logo)
                ? 'Formato PNG detectado. Se guarda en el servidor al cargar la imagen.'
                : 'Use PNG con fondo transparente.'
            }
          />
          {isSaving && <FieldNote text="Guardando logo en el servidor…" />}
        </View>
      )}
      <FieldNote isError text={error} />
      {(isJpeg || isJpegAddress(logo)) && (
        <Text style={styles.warning}>
          Este logo está en JPEG y mostrará fondo negro o blanco. Conviértalo a PNG o vuelva a cargarlo con
          transparencia.
        </Text>
      )}
      {isJpeg &&
        (isConverting ? (
          <View style={styles.busy}>
            <ActivityIndicator size="small" />
            <Text style={styles.busyText}>Procesando imagen…</Text>
          </View>
        ) : (
          <CustomButton title="Corregir orientación / convertir a PNG" onPress={convertLogo} />
        ))}
      <AppTextInput
        multiline
        aria-label={label}
        autoCapitalize="none"
        autoCorrect={false}
        value={panelLogoTextInputValue(themeForm.logoUrl)}
        onChangeText={logoUrl => patchTheme({logoUrl})}
        placeholder={
          isEmbedded
            ? 'Imagen cargada desde archivo (arriba). Pegue https aquí para sustituirla.'
            : 'https://ejemplo.com/logo.png'
        }
      />
      {!!logo && (
        <Pressable role="button" hitSlop={8} onPress={() => changeLogo(null)} style={styles.remove}>
          <Text style={styles.removeText}>Quitar logo</Text>
        </Pressable>
      )}
    </View>
  )
}

/**
 * The busy row is at least 44 high, so the place of the button doesn't collapse to the size of the
 * small spinner while it converts.
 */
const styles = StyleSheet.create({
  editor: {gap: 12, marginBottom: 18},
  start: {alignItems: 'flex-start'},
  frame: {padding: 12, borderRadius: 8, borderWidth: 1, borderColor: '#d7dee8', backgroundColor: '#f1f5f9'},
  picture: {width: '100%', height: 120},
  warning: {color: '#b45309', fontSize: 13, lineHeight: 19},
  busy: {flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, opacity: 0.6},
  busyText: {color: '#334155', fontSize: 13},
  remove: {alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center'},
  removeText: {color: '#b91c1c', fontSize: 14, fontWeight: '600'},
})
