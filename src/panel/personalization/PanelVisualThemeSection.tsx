/*
 * Describes the general look of the app as a table of folds and hands it to LookFolds together
 * with the shared theme form. The entries are plain data, except where something depends on other
 * values: there a function takes the form and gives a hint, a colour, a slider position or whether
 * the field is shown. An alsoSets function answers a new value with a patch, which may touch
 * another field. Edits go through patchTheme into the look store, which the live preview reads
 * too, and nothing here saves them.
 */
import {DEFAULT_THEME} from '../../config/defaultTheme'
import {
  clampLogoBackgroundPercent,
  clampLogoSize,
  LOGO_BG_PERCENT_MAX,
  LOGO_BG_PERCENT_MIN,
  LOGO_POSITIONS,
  LOGO_SIZE_MAX,
  LOGO_SIZE_MIN,
} from '../../theme/logoPlacement'
import {clampBorderRadius} from '../../theme/themeColors'
import {useLookStore} from '../look/lookContext'
import type {ThemeForm} from '../look/themeForm'
import {PanelCard} from '../PanelCard'
import {LogoEditor} from './LogoEditor'
import {type LookFold, LookFolds} from './LookFolds'
import {ModuleColors, ModuleTexts} from './moduleEditors'

/**
 * Compares by value alone, after trimming and raising the case: ' #eaf2ff ' is read as '#EAF2FF'.
 * The default's own text isn't normalised, so it has to be written in capitals in DEFAULT_THEME.
 * An empty colour is no match, and letters that are already automatic get no patch. The default
 * typed by hand counts as the default too.
 */
const isDefaultText = (color: string) => color.trim().toUpperCase() === DEFAULT_THEME.textColor
/**
 * Colours both logo sliders. An empty main colour is falsy, so it falls back to the dark blue as
 * well.
 */
const logoAccent = ({primaryColor}: ThemeForm) => primaryColor || '#0B3D91'
/**
 * Shows the size and the reach of the logo only while it lies behind the content. Both conditions
 * read the form afresh, so turning the switch swaps the fields without touching the values of
 * those that go.
 */
const isBehind = ({logoAsBackground}: ThemeForm) => logoAsBackground
/**
 * The exact opposite of isBehind: the white backing is offered only for a floating logo, and the
 * two groups never stand together.
 */
const isFloating = ({logoAsBackground}: ThemeForm) => !logoAsBackground

/**
 * The order here matters to the reader: several texts point to another fold by its title or by
 * «arriba» and «abajo», as the navigation fold does with «Colores principales» further down.
 * Moving or renaming a fold means correcting those texts. A field's name is the key of the form it
 * edits, and a fold may bring a Content component, a list of fields or both, as the logo's does.
 */
const folds: LookFold<ThemeForm>[] = [
  {
    title: 'Nombre y textos que ven los usuarios',
    subtitle:
      'El nombre va en la barra superior. El titular grande de la pantalla de inicio se edita en «Mensaje de bienvenida» (sección de abajo en esta misma página).',
    fields: [
      {
        name: 'appName',
        label: 'Nombre de la aplicación',
        hint: 'Ejemplo: el nombre comercial de su empresa (barra superior).',
        placeholder: 'Ej. Mi TV en vivo',
      },
      {
        name: 'secondaryText',
        kind: 'longText',
        label: 'Frase bajo el titular de la pantalla de inicio',
        hint: 'Opcional. Sustituye el texto «Selecciona qué deseas ver» cuando la app ya cargó los módulos.',
        placeholder: 'Opcional',
      },
    ],
  },
  {
    title: 'Barra superior: logo, hora y fecha',
    subtitle:
      'Decida qué se muestra arriba. Si oculta el logo, no verá ni el icono por defecto ni el suyo. Si el logo son letras, puede ocultar el nombre para que el dibujo ocupe más sitio.',
    fields: [
      {
        name: 'headerShowLogo',
        kind: 'switch',
        label: 'Mostrar logo junto al nombre (el suyo si hay URL; si no, icono por defecto)',
      },
      {
        name: 'headerHidePageName',
        kind: 'switch',
        label: 'Ocultar nombre de la app junto al logo (más espacio para logos tipo letras)',
      },
      {name: 'headerShowClock', kind: 'switch', label: 'Mostrar la hora'},
      {
        name: 'headerShowDate',
        kind: 'switch',
        label: 'Mostrar la fecha (o el texto al pie si lo configuró abajo)',
      },
    ],
  },
  {
    title: 'Navegación de la app',
    subtitle:
      'Ubicación de la barra con Inicio, TV, Películas, Series y Radio. Sus colores se configuran en «Colores principales» más abajo.',
    fields: [
      {
        name: 'navigationMode',
        kind: 'chips',
        label: 'Modo de navegación',
        options: [
          {value: 'auto', label: 'Automático (barra arriba)'},
          {value: 'top', label: 'Barra arriba'},
          {value: 'bottom', label: 'Barra abajo'},
          {value: 'left', label: 'Menú lateral izquierda'},
          {value: 'right', label: 'Menú lateral derecha'},
        ],
      },
    ],
  },
  {
    title: 'Color de cada módulo',
    subtitle: 'Color de la pestaña activa (TV, Películas, Series, Radio). Vacío = color principal de la app.',
    note: 'Elija un color por módulo. Se ve en la barra de navegación cuando ese módulo está activo. Guarde con «Guardar personalización».',
    Content: ModuleColors,
  },
  {
    title: 'Textos de las tarjetas del menú principal',
    subtitle:
      'Deje vacío para usar el texto por defecto. Solo se muestran las tarjetas de módulos que tenga activos su empresa.',
    isClosed: true,
    Content: ModuleTexts,
  },
  {
    title: 'Colores principales',
    subtitle:
      'El color principal y el del reproductor se editan arriba en «Colores de la app». Aquí puede afinar fondo, texto y barra.',
    fields: [
      {
        name: 'secondaryColor',
        kind: 'color',
        isHalf: true,
        label: 'Color de la barra de navegación',
        hint: 'Fondo de la barra con Inicio, TV, Películas, etc. (arriba, abajo o lateral).',
        unset: DEFAULT_THEME.secondaryColor,
      },
      {
        name: 'channelsPanelColor',
        kind: 'color',
        isHalf: true,
        label: 'Color del panel de canales',
        hint: 'Lista lateral de canales en TV en vivo. Vacío = mismo color que la barra.',
      },
      {
        name: 'backgroundColor',
        kind: 'color',
        isHalf: true,
        label: 'Color de fondo de la pantalla',
        hint: 'Lo que se ve detrás del menú y los contenidos. Vacío = negro.',
        // A synchronised list brings light letters that nobody has chosen: on a white page they can't be read.
        alsoSets: (_, {textColor}) => (isDefaultText(textColor) ? {textColor: ''} : {}),
      },
      {
        name: 'textColor',
        kind: 'color',
        isHalf: true,
        label: 'Color de las letras',
        hint: 'Texto normal sobre el fondo. Vacío = claro u oscuro, según el fondo.',
        placeholder: 'Automático',
      },
    ],
  },
  {
    title: 'Tarjetas y esquinas',
    subtitle:
      'Afecta las tarjetas del inicio, el panel de canales y el marco del reproductor. Los cambios se ven al instante en la vista previa.',
    isClosed: true,
    fields: [
      {name: 'showBorders', kind: 'switch', label: 'Mostrar borde alrededor de tarjetas y paneles'},
      {
        name: 'borderRadius',
        kind: 'slider',
        label: 'Redondez de las esquinas',
        // A function rather than a fixed text, because it quotes the current value. It goes
        // through the same clamp as read, so the number in the sentence and the place of the
        // slider agree even when the form holds something out of range.
        hint: ({borderRadius}) =>
          `Arrastre la barra: cuadrado (0) o muy redondo (32). Valor actual: ${clampBorderRadius(borderRadius, 10)}`,
        min: 0,
        max: 32,
        ends: ['Cuadrado', 'Muy redondo'],
        // Here an empty main colour gives black, not the blue of the logo sliders.
        accent: ({primaryColor}) => primaryColor || '#000000',
        // The second argument, 10, is repeated in hint, read and alsoSets. Changing it in one of
        // them alone could make the text, the slider and the stored value disagree.
        read: ({borderRadius}) => clampBorderRadius(borderRadius, 10),
        // The patch names the slider's own field, so a moved slider leaves a clamped value in it.
        // A form loaded with another value isn't rewritten until someone moves the slider; read
        // only corrects what is displayed.
        alsoSets: value => ({borderRadius: clampBorderRadius(value, 10)}),
      },
    ],
  },
  {
    title: 'Logo',
    subtitle:
      'Imagen de su marca: puede pegar una URL (https) o cargar un archivo desde su equipo o galería.',
    Content: LogoEditor,
    fields: [
      {
        name: 'logoSize',
        kind: 'slider',
        label: 'Tamaño del logo en barra y logo flotante',
        hint: 'Solo si no usa el logo de fondo (ver sección de abajo). Barra superior y logo en esquinas.',
        min: LOGO_SIZE_MIN,
        max: LOGO_SIZE_MAX,
        step: 2,
        ends: ['Pequeño', 'Grande'],
        accent: logoAccent,
        // Limits and clamp come from the same logoPlacement module. Taking the slider's ends from
        // its constants keeps this table free of numbers that would have to follow a change there.
        read: ({logoSize}) => clampLogoSize(logoSize),
        // Clamped on the way in as well as in read, so the form doesn't depend on the slider alone
        // to keep the size within its limits.
        alsoSets: value => ({logoSize: clampLogoSize(value)}),
      },
      {
        name: 'logoPosition',
        kind: 'chips',
        label: '¿Dónde colocamos el logo?',
        hint: 'Posición del logo de fondo o flotante. «Centro» siempre va detrás del contenido como marca de agua.',
        options: LOGO_POSITIONS.map(({key, label}) => ({value: key, label})),
      },
    ],
  },
  {
    title: 'Logo de fondo (opcional)',
    subtitle:
      'Marca de agua semitransparente detrás del contenido. El logo de la barra superior no se ve afectado.',
    isClosed: true,
    fields: [
      {
        name: 'logoOverlayEnabled',
        kind: 'switch',
        label: 'Mostrar el logo como marca de agua',
        hint: 'Desactívelo para que el logo no se superponga al contenido ni a los textos de canales. Sigue visible en la barra superior si está activado allí.',
      },
      {
        name: 'logoAsBackground',
        kind: 'switch',
        label: 'Usar logo semitransparente de fondo',
        // The hint speaks of the floating logo, so it is empty once the background is on; the
        // fields that isBehind reveals below then take over. With the switch off, the same place
        // explains why the position chosen above still matters.
        hint: ({logoAsBackground}) =>
          logoAsBackground
            ? ''
            : 'Con el fondo desactivado puede mostrar un logo flotante en la posición elegida arriba.',
      },
      {
        name: 'logoBackgroundSize',
        kind: 'slider',
        isShown: isBehind,
        label: 'Tamaño del logo de fondo',
        // Quotes the clamped percentage, the one that read gives to the slider, rather than the
        // raw value of the form.
        hint: ({logoBackgroundSize}) =>
          `En el centro ocupa un porcentaje de la pantalla; en esquinas usa un tamaño más discreto. Valor: ${clampLogoBackgroundPercent(logoBackgroundSize)} %`,
        min: LOGO_BG_PERCENT_MIN,
        max: LOGO_BG_PERCENT_MAX,
        step: 2,
        unit: '%',
        ends: ['Discreto', 'Muy visible'],
        accent: logoAccent,
        // This size is a percentage with limits of its own, kept apart from logoSize: changing one
        // logo leaves the other as it was.
        read: ({logoBackgroundSize}) => clampLogoBackgroundPercent(logoBackgroundSize),
        // Uses the percentage clamp, not clampLogoSize. The two sliders look alike in this table,
        // but their clamps can't be exchanged.
        alsoSets: value => ({logoBackgroundSize: clampLogoBackgroundPercent(value)}),
      },
      {
        name: 'logoBackgroundOutside',
        kind: 'switch',
        isShown: isBehind,
        label: 'Mostrar también en inicio y menús (no solo en el reproductor)',
        hint: 'La posición se elige arriba en «¿Dónde colocamos el logo?».',
      },
      {
        name: 'logoBackground',
        kind: 'switch',
        isShown: isFloating,
        label: 'Fondo blanco detrás del logo flotante (mejor lectura)',
      },
    ],
  },
  {
    title: 'Lista de canales',
    subtitle: 'La columna donde aparecen los nombres de los canales de TV.',
    isClosed: true,
    fields: [
      {name: 'channelsEnabled', kind: 'switch', label: 'Mostrar la lista de canales'},
      {
        name: 'channelsPosition',
        kind: 'chips',
        label: '¿A la izquierda o a la derecha?',
        options: [
          {value: 'left', label: 'Izquierda'},
          {value: 'right', label: 'Derecha'},
        ],
      },
      {
        name: 'channelsTitle',
        label: 'Título encima de la lista',
        hint: 'Por ejemplo: «Canales», «Mi lista» o «TV».',
        placeholder: 'Canales',
      },
    ],
  },
  {
    title: 'Texto junto a la fecha en la barra',
    subtitle:
      'Si activó «Mostrar la fecha», aquí puede poner un texto fijo en lugar de la fecha automática. Déjelo vacío para mostrar la fecha del dispositivo.',
    isClosed: true,
    fields: [
      {name: 'headerText', label: 'Texto junto al reloj (modo TV en vivo)', placeholder: 'Live'},
      {name: 'footerText', kind: 'longText', label: 'Texto personalizado en lugar de la fecha'},
    ],
  },
]

/**
 * Keeps no state: the values come from the store and each change goes back as a patch. It
 * therefore has to be drawn inside LookStoreProvider, and a save started elsewhere on the page
 * includes what was edited here.
 */
export function PanelVisualThemeSection() {
  const {themeForm, patchTheme} = useLookStore()
  return (
    <PanelCard
      title="Cómo se ve la app en la tele o el móvil"
      help="Todo esto es opcional y se entiende sin códigos raros: elija colores con el cuadrito, textos claros y dónde va el logo. Los cambios se ven al instante en la vista previa a la derecha (en web). Para dejarlo fijo en el servidor use «Guardar personalización» abajo."
    >
      <LookFolds folds={folds} values={themeForm} onChange={patchTheme} />
    </PanelCard>
  )
}
