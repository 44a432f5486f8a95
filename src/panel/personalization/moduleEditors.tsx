/*
 * Edits the colours and the texts of the four launcher modules in two separate lists. Both go
 * through `useModules`, which reads the entries from the look store's form and writes one module
 * at a time back with `patchTheme`. Nothing is kept here between renders.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {LauncherModuleKey, LauncherModulesForm} from '../../theme/launcherModules'
import {AppTextInput} from '../../ui/AppTextInput'
import {FieldNote} from '../../ui/form/FieldNote'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'

/**
 * `label` and `helper` are the default texts. They are shown as a note and as placeholders, and
 * are not written into the form.
 */
const modules: {key: LauncherModuleKey; title: string; label: string; helper: string}[] = [
  {key: 'live', title: 'TV en vivo', label: 'TV en vivo', helper: 'Señales en vivo'},
  {key: 'movie', title: 'Películas', label: 'Películas', helper: 'Catálogo movie'},
  {key: 'series', title: 'Series', label: 'Series', helper: 'Capítulos y temporadas'},
  {key: 'radio', title: 'Radio', label: 'Radio', helper: 'Emisoras'},
]

type ModuleEntry = LauncherModulesForm[LauncherModuleKey]

const colors: FormField<ModuleEntry>[] = [
  {
    name: 'color',
    kind: 'color',
    isHalf: true,
    label: 'Color del módulo (pestaña activa)',
    hint: 'Fondo / acento cuando está seleccionado.',
  },
  {
    name: 'textColor',
    kind: 'color',
    isHalf: true,
    label: 'Color del texto activo (opcional)',
    hint: 'Letras de la pestaña activa. Vacío = blanco.',
  },
]

function useModules() {
  const {themeForm, patchTheme} = useLookStore()
  const entries = themeForm.launcherModules
  // The changed module's entry is sent whole: a new `label` for `live` goes with the colours and
  // helper it already had. The patch names no other module, so it relies on `patchTheme` to keep
  // the rest.
  const change = (key: LauncherModuleKey, values: Partial<ModuleEntry>) =>
    patchTheme({launcherModules: {[key]: {...entries[key], ...values}}})
  return {entries, change}
}

/**
 * The two colour labels are the same in each module, so the group's `aria-label` is what tells
 * them apart for a screen reader.
 */
export function ModuleColors() {
  const {entries, change} = useModules()
  return modules.map(({key, title}) => (
    <View key={key} role="group" aria-label={title} style={styles.module}>
      <Text style={styles.title}>{title}</Text>
      <FormRows fields={colors} values={entries[key]} onChange={values => change(key, values)} />
    </View>
  ))
}

/**
 * An emptied input stores an empty string and shows the default as its placeholder. The
 * `aria-label` joins title and default, as in «TV en vivo: Señales en vivo», because the inputs
 * have no visible label.
 */
export function ModuleTexts() {
  const {entries, change} = useModules()
  return modules.map(({key, title, label, helper}) => (
    <View key={key} style={styles.module}>
      <Text style={styles.title}>{title}</Text>
      <FieldNote text={`Por defecto: «${label}» — ${helper}`} isAbove />
      <View style={styles.texts}>
        <AppTextInput
          aria-label={`${title}: ${label}`}
          value={entries[key].label}
          onChangeText={text => change(key, {label: text})}
          placeholder={label}
        />
        <AppTextInput
          aria-label={`${title}: ${helper}`}
          value={entries[key].helper}
          onChangeText={text => change(key, {helper: text})}
          placeholder={helper}
        />
      </View>
    </View>
  ))
}

const styles = StyleSheet.create({
  module: {marginBottom: 12, padding: 14, borderRadius: 8, borderWidth: 1, borderColor: '#e2e8f0'},
  title: {marginBottom: 10, color: '#0f172a', fontSize: 14, fontWeight: '700'},
  texts: {gap: 8},
})
