/*
 * Draws the panel card where a look gets its name and its welcome text, below a short summary of
 * `temaActual`. Both components read the same look store, and edits go straight back into it
 * through `setTema` and `patchTheme`, so the card keeps no state of its own. The module switches
 * only mirror the company's record and can't be changed here. The save and delete buttons get no
 * props from the card.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {ModuleSwitches} from '../../theme/homeTheme'
import {AppSwitchRow} from '../../ui/AppSwitchRow'
import {FieldLabel} from '../../ui/FieldLabel'
import {ChoiceChips} from '../../ui/form/ChoiceChips'
import {FieldNote} from '../../ui/form/FieldNote'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import type {ThemeForm} from '../look/themeForm'
import {PanelCard} from '../PanelCard'
import {DeleteLookButton} from './DeleteLookButton'
import {SaveLookButton} from './SaveLookCard'

/**
 * The store keeps the name as a bare string, so it is wrapped as a form of one field and taken out
 * again in `onChange`.
 */
const nameFields: FormField<{tema: string}>[] = [
  {
    name: 'tema',
    label: 'Nombre del tema a guardar',
    hint: 'Escribe un nombre para identificar este diseño por empresa.',
    placeholder: 'Ej. Tema oscuro abril',
  },
]

const welcomeFields: FormField<ThemeForm>[] = [
  {
    name: 'welcomeText',
    kind: 'longText',
    label: 'Titular en la pantalla de inicio (mensaje de bienvenida)',
    hint: 'Es el texto grande de «Bienvenido…». Si lo deja vacío, la app mostrará «Bienvenido a» seguido del nombre de la aplicación.',
  },
]

/**
 * Each name is also a key of the company's record, and the order here is that of the switches on
 * the card.
 */
const modules: {name: keyof ModuleSwitches; label: string}[] = [
  {name: 'permitirTvEnVivo', label: 'TV en vivo'},
  {name: 'permitirRadio', label: 'Radio'},
  {name: 'permitirSeries', label: 'Series'},
  {name: 'permitirPeliculas', label: 'Películas'},
]

/**
 * The name field and the chips share `tema`: picking a chip fills in the field, and typing the
 * exact name of a saved theme marks its chip. A change without a name becomes an empty string, and
 * a module that the company's record lacks shows as switched off.
 */
export function WelcomeCard() {
  // With `temasDisponibles` of Abril and Mayo and a `tema` of Mayo, the chips read «Abril» and
  // «Mayo ✓». The tick is only in the label; the option's value stays Mayo, so it doesn't get into
  // the name.
  const {company, tema, setTema, themeForm, patchTheme, temasDisponibles} = useLookStore()
  return (
    <PanelCard
      title="Mensaje de bienvenida y qué pueden ver"
      help="El mensaje de bienvenida, el login de usuarios TV, la pantalla de arranque y la personalización visual se guardan aquí. Los módulos visibles los define el administrador en Developer."
    >
      <View style={styles.content}>
        <CurrentTheme />
        <FormRows fields={nameFields} values={{tema}} onChange={change => setTema(change.tema ?? '')} />
        <View>
          <FieldLabel text="Seleccionar tema guardado" />
          {temasDisponibles.length ? (
            <ChoiceChips
              label="Seleccionar tema guardado"
              options={temasDisponibles.map(label => ({
                value: label,
                label: label === tema ? `${label} ✓` : label,
              }))}
              value={tema}
              onChange={label => setTema(String(label))}
            />
          ) : (
            <FieldNote text="No hay temas creados todavía para esta empresa." />
          )}
        </View>
        <FormRows fields={welcomeFields} values={themeForm} onChange={patchTheme} />
        <View>
          {modules.map(({name, label}) => (
            <AppSwitchRow
              key={name}
              label={`${label} habilitado por Developer`}
              value={Boolean(company[name])}
              disabled
            />
          ))}
          <FieldNote text="Para ocultar o mostrar módulos por empresa, use `/developer` → Editar empresa → Módulos y seguridad." />
        </View>
        <View style={styles.buttons}>
          <SaveLookButton />
          <DeleteLookButton />
        </View>
      </View>
    </PanelCard>
  )
}

/**
 * Without a `temaActual` the text depends on the saved names: three of them give «Hay 3 tema(s)…»
 * and a request to choose one, none says that nothing is saved yet.
 */
function CurrentTheme() {
  const {temaActual, temasDisponibles} = useLookStore()
  // The fallbacks use `||`, so an empty text counts as missing just as null does: an empty
  // `appName` shows «Sin nombre». Of the logo only its presence is told.
  return (
    <View style={styles.current}>
      <Text style={styles.currentTitle}>Tema visual actual</Text>
      {temaActual ? (
        <>
          <Text style={styles.line}>Nombre: {temaActual.appName || 'Sin nombre'}</Text>
          <Text style={styles.line}>Color principal: {temaActual.primaryColor || '-'}</Text>
          <Text style={styles.line}>Color reproductor: {temaActual.playerColor || 'Por defecto'}</Text>
          <Text style={styles.line}>Fondo: {temaActual.backgroundColor || '-'}</Text>
          <Text style={styles.line}>Logo: {temaActual.logoUrl ? 'Configurado' : 'No configurado'}</Text>
        </>
      ) : (
        <Text style={styles.line}>
          {temasDisponibles.length
            ? `Hay ${temasDisponibles.length} tema(s) registrado(s). Seleccione uno de la lista.`
            : 'No hay tema personalizado guardado todavía.'}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  content: {gap: 20},
  current: {
    gap: 2,
    padding: 14,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#f8fafc',
  },
  currentTitle: {marginBottom: 4, color: '#0f172a', fontSize: 14, fontWeight: '700'},
  line: {color: '#334155', fontSize: 13, lineHeight: 20},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', gap: 12},
})
