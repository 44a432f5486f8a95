/*
 * Lets the panel recolour the player one part at a time, with a small drawing that reflects the
 * form as it stands. A label map per group becomes a list of colour fields, the groups become
 * folds, and edits land in the playerUi block of the look store. The same block feeds the count of
 * customised colours, and the reset button overwrites it through the same change handler as the
 * fields.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {createDefaultPlayerUiForm, type PlayerUiForm} from '../../theme/playerUi'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'
import {type LookFold, LookFolds} from './LookFolds'
import {PanelPlayerChromeMock} from './PanelPlayerChromeMock'
import {useLookBlock} from './useLookBlock'

/**
 * Expands a map of labels into half-width colour fields, in the order the keys are written.
 * {progressFill: 'Relleno (progreso)'} gives one field named progressFill with that label. The
 * cast is needed because Object.keys returns plain strings, and the empty fallback because Partial
 * allows a missing label.
 */
function listColors(labels: Partial<PlayerUiForm>): FormField<PlayerUiForm>[] {
  const names = Object.keys(labels) as (keyof PlayerUiForm)[]
  return names.map(name => ({name, kind: 'color', isHalf: true, label: labels[name] ?? ''}))
}

/**
 * Constant, since neither labels nor visibility depend on the form. Two of the five folds, the
 * playback controls and the badges, start closed. A colour name belongs to one fold; repeating it
 * would offer two inputs for the same value.
 */
const folds: LookFold<PlayerUiForm>[] = [
  {
    title: 'Escenario y chrome',
    subtitle: 'Fondo del vídeo, botón volver e iconos superiores',
    fields: listColors({
      stageBg: 'Fondo del escenario',
      backButtonBg: 'Fondo botón Volver',
      backButtonText: 'Texto / icono Volver',
      chromeButtonBg: 'Fondo botones chrome',
      chromeButtonBorder: 'Borde botones chrome',
      chromeIcon: 'Iconos chrome',
      chromeTitle: 'Título (nombre canal)',
      chromeSubtitle: 'Subtítulo / meta',
    }),
  },
  {
    title: 'Barra de progreso',
    fields: listColors({
      progressTrack: 'Pista (fondo)',
      progressFill: 'Relleno (progreso)',
      progressKnob: 'Mango / knob',
    }),
  },
  {
    title: 'Controles de reproducción',
    isClosed: true,
    fields: listColors({
      transportGroupBg: 'Fondo grupo play/seek',
      transportGroupBorder: 'Borde grupo play/seek',
      transportIcon: 'Iconos seek',
      playButtonBg: 'Fondo botón Play',
      playButtonIcon: 'Icono Play/Pause',
      controlButtonBg: 'Fondo botones laterales',
      controlButtonBorder: 'Borde botones laterales',
      controlButtonIcon: 'Iconos laterales',
      controlButtonActiveBg: 'Botón lateral activo',
    }),
  },
  {
    title: 'Lista de canales (cine / móvil)',
    subtitle: 'La lista inferior o lateral al reproducir en vivo',
    fields: listColors({
      channelListBg: 'Fondo de la lista',
      channelListTitle: 'Título «Canales en vivo»',
      channelListMeta: 'Texto secundario / contador',
      channelCardBg: 'Fondo tarjeta canal',
      channelCardBgActive: 'Fondo tarjeta activa',
      channelCardBorder: 'Borde tarjeta',
      channelCardBorderActive: 'Borde tarjeta activa',
      channelName: 'Nombre del canal',
      channelNameActive: 'Nombre canal activo',
      channelNumberBg: 'Fondo número de canal',
      channelLogoBg: 'Fondo logo del canal',
      channelLogoBorder: 'Borde logo del canal',
    }),
  },
  {
    title: 'Badges EN VIVO / AHORA',
    isClosed: true,
    fields: listColors({
      liveBadgeBg: 'Fondo badge EN VIVO',
      liveBadgeBorder: 'Borde badge EN VIVO',
      liveBadgeDot: 'Punto EN VIVO',
      liveBadgeText: 'Texto EN VIVO',
      nowBadgeBg: 'Fondo badge AHORA',
      nowBadgeText: 'Texto badge AHORA',
    }),
  },
]

export function PanelPlayerUiThemeSection() {
  // The drawing takes the whole form rather than the block, because its colours also depend on
  // theme colours outside playerUi.
  const {themeForm} = useLookStore()
  const player = useLookBlock('playerUi')
  // Blank strings do not count: '#ff0000' and '  ' give 1. Calling trim also means each value of
  // the block has to be a string. At 0 the text below switches to the message about defaults.
  const count = Object.values(player.values).filter(color => color.trim()).length
  // Pressing reset sends a default form made at that moment, so the keys it holds replace earlier
  // choices in one change.
  return (
    <PanelCard
      title="Reproductor (cada color)"
      help="Personaliza escenario, progreso, botones, tarjetas de canal y badges. Los cambios se ven al instante en la vista previa de la derecha (pestaña Reproductor). Vacío = estilo por defecto. Guarde con «Guardar personalización»."
    >
      <View style={styles.info}>
        <Text style={styles.infoTitle}>Aquí se personaliza el reproductor completo</Text>
        <Text style={styles.infoText}>
          Abra cada bloque (+) y elija colores. A la derecha use la pestaña «Reproductor» de la vista previa
          (no hace falta que cargue vídeo). El «Color del reproductor» de arriba solo es el acento si deja
          progreso vacío.
        </Text>
        <Text style={styles.infoText}>
          {count
            ? `${count} color(es) personalizado(s).`
            : 'Sin colores personalizados todavía — se usan los valores por defecto oscuros.'}
        </Text>
        <Pressable
          role="button"
          onPress={() => player.onChange(createDefaultPlayerUiForm())}
          style={styles.reset}
        >
          <Text style={styles.resetText}>Restablecer colores del reproductor</Text>
        </Pressable>
      </View>
      <View style={styles.mock}>
        <PanelPlayerChromeMock compact themeForm={themeForm} />
      </View>
      <LookFolds folds={folds} {...player} />
    </PanelCard>
  )
}

/**
 * The frame clips a drawing taller than 420 points, and the hidden overflow also keeps its square
 * corners inside the rounded border.
 */
const styles = StyleSheet.create({
  info: {
    gap: 6,
    padding: 14,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#bfdbfe',
    backgroundColor: '#eff6ff',
  },
  infoTitle: {color: '#1e3a8a', fontSize: 14, fontWeight: '700'},
  infoText: {color: '#334155', fontSize: 13, lineHeight: 19},
  reset: {alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center'},
  resetText: {color: '#b91c1c', fontSize: 14, fontWeight: '600'},
  mock: {
    maxHeight: 420,
    marginVertical: 16,
    overflow: 'hidden',
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#d7dee8',
  },
})
