/*
 * Edits the two colours that sit at the top level of the theme, the app's main colour and the
 * player's accent, writing straight to the look store rather than through a block.
 */
import {DEFAULT_THEME} from '../../config/defaultTheme'
import {FieldNote} from '../../ui/form/FieldNote'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import type {ThemeForm} from '../look/themeForm'
import {PanelCard} from '../PanelCard'

/**
 * The main colour names a default for when it is unset. The player's colour names none, as its own
 * hint gives empty a meaning: follow the main colour. Adding a default there would contradict that
 * text.
 */
const colors: FormField<ThemeForm>[] = [
  {
    name: 'primaryColor',
    kind: 'color',
    isHalf: true,
    label: 'Color principal de la app',
    hint: 'Por defecto #000000 (negro). Editable por empresa; al guardar se aplica en todos los dispositivos.',
    unset: DEFAULT_THEME.primaryColor,
  },
  {
    name: 'playerColor',
    kind: 'color',
    isHalf: true,
    label: 'Color del reproductor',
    hint: 'Acento del player (progreso y controles). El hero se funde con el color de fondo de la app. Vacío = color principal.',
  },
]

export function PanelAppColorsSection() {
  const {themeForm, patchTheme} = useLookStore()
  return (
    <PanelCard
      title="Colores de la app"
      help="El color principal aplica a toda la app (menús, botones, pestañas, acentos y hero). Se cambia aquí y se guarda con «Guardar personalización». El color del reproductor solo afecta progreso y controles del player."
    >
      <FormRows fields={colors} values={themeForm} onChange={patchTheme} />
      <FieldNote text="Color por módulo (TV, Películas, Series, Radio): en «Cómo se ve la app» → «Color de cada módulo». Reproductor: sección «Reproductor (cada color)» abajo." />
    </PanelCard>
  )
}
