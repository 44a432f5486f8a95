/*
 * Lists one card for each app's update rule and saves each card by itself. A card keeps only its
 * edits and lays them over the row from the shared list, so new server data shows through wherever
 * nothing was typed. A save first reads the newest rule, puts the real changes on top and sends
 * the result. The saved rule then goes back into the shared list, and edits made meanwhile stay.
 */
import {useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {APP_VERSION_LABEL} from '../config/appVersion'
import {readErrorMessage} from '../config/readErrorMessage'
import type {AppForceUpdateConfig} from '../session/appForceUpdate'
import {CustomButton} from '../ui/CustomButton'
import {MovingRows} from '../ui/console/MovingRows'
import {useServerChange, useServerData, useShowSaved, useTellUser} from '../ui/console/serverData'
import {useIsHere} from '../ui/console/useIsHere'
import {FormRows} from '../ui/form/FormRows'
import type {FormField} from '../ui/form/formField.types'
import {pickChanges} from '../ui/form/pickChanges'
import {SectionCard} from '../ui/SectionCard'
import {fetchDeveloperAppForceUpdateConfigs, saveAppForceUpdateConfig} from './api/forceUpdate'
import {developerSurfaceSoft, developerTheme, styles} from './developerTheme'

/**
 * An app that is missing here is shown by its id.
 */
const appNames: Record<string, string | undefined> = {
  lumatrix: 'Lumatrix',
  pralumextv: 'PralumexTv',
  vantorotv: 'VantoroTv',
}

/**
 * The label may begin with "v", but a minimum version is written without it: "v4.0.1" becomes
 * "4.0.1".
 */
const steps = [
  `1) Sube la build ${APP_VERSION_LABEL} a las tiendas.`,
  `2) Cuando esté disponible, activa «Forzar actualización» con mínima ${APP_VERSION_LABEL.replace(/^v/, '')}.`,
  '3) No actives antes de que la tienda tenga esa versión.',
]

/**
 * The list is read and later patched under this same key; with two different keys a saved rule
 * would not show.
 */
const KIND = 'forceUpdate'

/** Asks the viewers of old apps for a newer one. */
export function DeveloperForceUpdateModule() {
  const rules = useServerData('', [KIND], fetchDeveloperAppForceUpdateConfigs)
  // Set by the button alone. While it is true the cards are unmounted, so a reload asked for by
  // hand drops what was typed and leaves no former rule to save.
  const [isReloading, setIsReloading] = useState(false)
  const reload = async () => {
    setIsReloading(true)
    await rules.refetch()
    setIsReloading(false)
  }
  // Read anew by itself the page keeps what is being typed.
  const isLoading = isReloading || !rules.isFetchedAfterMount
  return (
    <SectionCard
      title="Actualización forzosa (tiendas)"
      help={`Cuando publiques AAB/IPA y esté disponible en Play / App Store, activa el bloqueo con la versión mínima (ej. 4.0.1). Los clientes con versión menor verán una pantalla obligatoria. Versión actual del proyecto: ${APP_VERSION_LABEL}.`}
    >
      {steps.map(step => (
        <Text key={step} style={styles.hintMuted}>
          {step}
        </Text>
      ))}
      <View style={[styles.toolbarRow, {marginTop: 14}]}>
        <CustomButton
          title={isLoading ? 'Cargando…' : 'Recargar'}
          disabled={isLoading}
          onPress={() => void reload()}
        />
      </View>
      {isLoading && <ActivityIndicator style={{marginTop: 20}} color={developerTheme.accent} />}
      {!isLoading && rules.isError && (
        <Text role="alert" style={own.error}>
          {rules.error.message || 'No se pudo cargar la configuración'}
        </Text>
      )}
      <MovingRows>
        {!isLoading && !rules.isError && rules.data?.map(row => <AppForceCard key={row.appId} row={row} />)}
      </MovingRows>
    </SectionCard>
  )
}

/**
 * The part of a rule that can be edited, with no nulls, as the form needs it. The app's id stays
 * outside because no edit may change it.
 */
type RuleValues = Record<'minVersion' | 'androidStoreUrl' | 'iosStoreUrl' | 'title' | 'message', string> & {
  enabled: boolean
}

/**
 * The switch is missing here because its label depends on its value; the card puts it in front of
 * these fields.
 */
const ruleFields: readonly FormField<RuleValues>[] = [
  {name: 'minVersion', label: 'Versión mínima requerida', placeholder: '4.0.1', capitals: 'none'},
  {
    name: 'androidStoreUrl',
    label: 'URL Google Play',
    placeholder: 'https://play.google.com/store/apps/details?id=…',
    capitals: 'none',
  },
  {
    name: 'iosStoreUrl',
    label: 'URL App Store',
    placeholder: 'https://apps.apple.com/app/id…',
    capitals: 'none',
  },
]
/**
 * A list of its own because an explanation stands between the two groups on the card.
 */
const legacyFields: readonly FormField<RuleValues>[] = [
  {name: 'title', label: 'Título (opcional / legacy)', placeholder: 'Actualización requerida'},
  {
    name: 'message',
    kind: 'longText',
    label: 'Mensaje (opcional / legacy)',
    placeholder: 'Mensaje para el cliente',
  },
]

/**
 * Gives the form's values and is also the base of a save, so the texts filled in here are stored
 * as well. A rule without a minimum version shows "4.0.1", and saving just a new store address
 * writes "4.0.1" too.
 */
const readRule = (row: AppForceUpdateConfig): RuleValues => ({
  enabled: Boolean(row.enabled),
  minVersion: row.minVersion || '4.0.1',
  androidStoreUrl: row.androidStoreUrl ?? '',
  iosStoreUrl: row.iosStoreUrl ?? '',
  title: row.title || 'Actualización requerida',
  message:
    row.message || 'Hay una nueva versión disponible. Actualiza la app desde la tienda para continuar.',
})

function AppForceCard({row}: {row: AppForceUpdateConfig}) {
  // Only what was typed is kept here, so that a rule that is saved late takes none of it away.
  const [edits, setEdits] = useState<Partial<RuleValues>>({})
  // Edits come last and win. An untouched field is absent from them and follows the row.
  const values = {...readRule(row), ...edits}
  const [status, setStatus] = useState('')
  // Builds on the latest edits, so two changes made before the next render both remain.
  const change = (changed: Partial<RuleValues>) => setEdits(now => ({...now, ...changed}))
  const saving = useServerChange('', saveRule)
  const showSaved = useShowSaved('')

  const {tell, tellFailure} = useTellUser()
  const isHere = useIsHere()
  const name = appNames[row.appId] ?? row.appId

  const save = () => {
    setStatus('')
    // Sends the row and edits as they are at this press. The handlers below see those same values,
    // even if typing goes on while the save runs.
    saving.send({row, edits}).then(
      saved => {
        // Swaps just the saved rule. The other objects stay the same, and so do the edits in their
        // cards.
        showSaved<AppForceUpdateConfig[]>([KIND], rules =>
          rules.map(rule => (rule.appId === saved.appId ? saved : rule)),
        )
        // Removes what was sent and keeps what was typed since. With "minVersion: 6.0.0" sent and
        // a title typed while waiting, only the title is left. The saved rule has to be in the
        // list by then, because a field without an edit shows the row's value.
        setEdits(now => pickChanges(edits, now))
        const outcome = saved.enabled
          ? `Activo · mínimo ${saved.minVersion || values.minVersion}`
          : 'Guardado (desactivado)'
        setStatus(outcome)
        // The status line is lost on someone who has left the page, so the outcome is told
        // elsewhere.
        if (!isHere()) tell(name, outcome)
      },
      error => {
        // The edits are left alone here, so pressing again sends them once more.
        setStatus(readErrorMessage(error, REFUSED))
        if (!isHere()) tellFailure('saveAppForceUpdateConfig', error, REFUSED)
      },
    )
  }
  // Follows the switch as it stands on the card, saved or not; so does the card's green border.
  const switchLabel = values.enabled ? 'Forzar actualización (bloquea versiones viejas)' : 'Desactivado'

  return (
    <View style={[developerSurfaceSoft, styles.itemCard, values.enabled && own.enforced]}>
      <Text role="heading" style={styles.clientName}>
        {name}
      </Text>
      <FormRows
        fields={[{name: 'enabled', kind: 'switch', label: switchLabel}, ...ruleFields]}
        values={values}
        onChange={change}
      />
      <Text style={styles.hintMuted}>
        El título y el mensaje en la app salen según el idioma del usuario (español/inglés). Los campos
        siguientes son opcionales y no sustituyen la traducción de la app.
      </Text>
      <FormRows fields={legacyFields} values={values} onChange={change} />
      <View style={styles.toolbarRow}>
        <CustomButton
          title={saving.isPending ? 'Guardando…' : 'Guardar'}
          variant="green"
          disabled={saving.isPending}
          onPress={save}
        />
        {status !== '' && (
          <Text role="status" style={[styles.lineMuted, {flexShrink: 1}]}>
            {status}
          </Text>
        )}
      </View>
    </View>
  )
}

/**
 * Declared below the card that uses it, which works because it is read only when a save fails,
 * long after the module has loaded.
 */
const REFUSED = 'No se pudo guardar'

/** Others may have changed the rule since it was shown: only what was typed here lies over it. */
async function saveRule({row, edits}: {row: AppForceUpdateConfig; edits: Partial<RuleValues>}) {
  const rules = await fetchDeveloperAppForceUpdateConfigs()
  const newest = rules.find(({appId}) => appId === row.appId)
  // A rule that the newest list lacks is not created anew from the card; the save ends as refused.
  if (!newest) throw new Error(REFUSED)
  // A switch that was turned and turned back is no change.
  const changes = pickChanges(readRule(row), edits)
  // The later spread wins. Say the card was shown "enabled: false", now holds that same value and
  // a new address, and the newest rule says enabled with 8.0.0. The switch is no change, so what
  // goes out is enabled, 8.0.0 and the new address.
  const saved = await saveAppForceUpdateConfig({appId: row.appId, ...readRule(newest), ...changes})
  // An empty answer counts as a failure; otherwise the card would report success and drop its
  // edits.
  if (!saved) throw new Error(REFUSED)
  return saved
}

/**
 * The enforced colours must come last in the card's style list to override its usual border and
 * background.
 */
const own = StyleSheet.create({
  error: {marginTop: 16, color: developerTheme.danger, fontSize: 14},
  enforced: {borderColor: '#a7f3d0', backgroundColor: '#ecfdf5'},
})
