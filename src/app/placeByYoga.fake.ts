/*
 * Works out where each view and text of a rendered tree would lie on a device, without a device.
 * The preparation loads Yoga and makes one config; the function it returns builds a tree of nodes
 * for each layer, has Yoga calculate it, reads the places back in window coordinates and frees the
 * nodes. No font is at hand, so the size of a text is estimated from its letter count and font
 * size.
 */
import {type ScrollViewProps, StyleSheet, type TextProps, type TextStyle, type ViewStyle} from 'react-native'
import type {Config, Node, Yoga} from 'yoga-layout/load'

/** A rendered view, as Testing Library's `toJSON` has it. */
export type View = {type: string; props: Props; children: (View | string)[] | null}
type Props = Omit<TextProps & ScrollViewProps, 'style'> & {style?: TextProps['style']}

/**
 * Edges in window coordinates: `right` and `bottom` are positions, not distances from the far
 * side.
 */
export type Place = {left: number; top: number; right: number; bottom: number}
export type Box = {
  view: View
  text: string
  letterWidth: number
  lineHeight: number
  place: Place
  children: Box[]
}
/**
 * A box before the layout is known. It keeps its Yoga node so that readPlaces can ask for the
 * result.
 */
type Unplaced = Omit<Box, 'place' | 'children'> & {node: Node; children: Unplaced[]}

export const isList = ({type}: View) => /ScrollView/.test(type)
const isText = ({type}: View) => /Text/.test(type)

// Jest can't read its package; Node can.
const {loadYoga} = process.getBuiltinModule('module').createRequire(__filename)(
  'yoga-layout/load',
) as typeof import('yoga-layout/load')

/**
 * Yoga places everything on devices, and differs from browsers. Answers the page, and each open window over it, with
 * texts enlarged as the device's settings ask for.
 */
export async function preparePlacing() {
  const yoga = await loadYoga()
  const config = yoga.Config.create()
  // As React Native has it: what grows takes all the height that it was offered.
  config.setErrata(yoga.ERRATA_ALL)
  return (page: View, window: {width: number; height: number}, fontScale: number): Box[] => {
    const frame = (children: View['children']) => ({type: 'View', props: {style: window}, children})
    const root = frame([page])
    // The page comes first, then a layer for each modal in tree order. The page still contains its
    // modals, but build skips them there, so none is placed twice.
    return [root, ...listModals(root).map(({children}) => frame(children))].map(layer => {
      const {node, ...box} = build(yoga, config, fontScale, layer)
      // The order matters: calculate, read, then free, because readPlaces asks the nodes
      // themselves for their layout.
      node.calculateLayout(window.width, window.height, yoga.DIRECTION_LTR)
      const placed = readPlaces({node, ...box}, 0, 0)
      node.freeRecursive()
      return placed
    })
  }
}

const isModal = ({type}: View) => /Modal/.test(type)
const listViews = ({children}: View) => (children ?? []).filter(child => typeof child !== 'string')

/** Each lies over the whole window, whatever it stands in. */
const listModals = (view: View): View[] =>
  listViews(view).flatMap(child => [...(isModal(child) ? [child] : []), ...listModals(child)])

const readText = (view: View | string): string =>
  typeof view === 'string' ? view : (view.children ?? []).map(readText).join('')

function build(
  yoga: Yoga,
  config: Config,
  fontScale: number,
  view: View,
  contentStyle: ViewStyle = {},
): Unplaced {
  const flexDirection: TextStyle['flexDirection'] = view.props.horizontal ? 'row' : 'column'
  // Later spreads win: a list's defaults, then what the list above hands down for its content,
  // then the view's own style.
  const style = {
    ...(isList(view) && {flexGrow: 1, flexShrink: 1, flexDirection, overflow: 'scroll'}),
    ...contentStyle,
    ...StyleSheet.flatten(view.props.style),
  } as TextStyle
  const node = yoga.Node.create(config)
  applyStyle(yoga, node, style)
  const {numberOfLines: most, allowFontScaling = true, maxFontSizeMultiplier} = view.props
  // `||` makes a multiplier of 0 count as no limit. With a font scale of 2 and a multiplier of
  // 1.3, the zoom is 1.3.
  const zoom = allowFontScaling ? Math.min(fontScale, maxFontSizeMultiplier || Infinity) : 1
  // At zoom 1.5 a size of 14 becomes 21, while 32 becomes 44 and not 48, as enlarge adds 12 at
  // most. Without a line height of its own, the 21 gets ceil(24.57) = 25.
  const fontSize = enlarge(style.fontSize ?? 14, zoom)
  const lineHeight = style.lineHeight ? enlarge(style.lineHeight, zoom) : Math.ceil(1.17 * fontSize)
  const letterWidth = 0.55 * fontSize
  const box = {view, node, letterWidth, lineHeight, text: '', children: [] as Unplaced[]}
  // A text is a leaf, since a Yoga node with a measure function can't have children. Nested texts
  // add their letters to its string and get no box.
  if (isText(view)) {
    const text = readText(view)
    measureText(yoga, node, {width: letterWidth * [...text].length, lineHeight, most})
    // An icon is a letter of its own font.
    return {...box, text: text.replace(/[\uE000-\uFFFF]/g, '').trim()}
  }
  for (const child of listViews(view)) {
    if (isModal(child) || /RefreshControl/.test(child.type)) continue
    // The content style is a prop of the list, so it is handed down to the child that holds the
    // content.
    const content = isList(view) && {flexDirection, ...StyleSheet.flatten(view.props.contentContainerStyle)}
    box.children.push(build(yoga, config, fontScale, child, content || {}))
    node.insertChild(box.children.at(-1)!.node, box.children.length - 1)
  }
  return box
}

/** Android enlarges a heading less than the text below it. */
const enlarge = (size: number, zoom: number) => size + Math.min((zoom - 1) * size, 12)

type Line = {width: number; lineHeight: number; most?: number}

function measureText(yoga: Yoga, node: Node, {width, lineHeight, most}: Line) {
  node.setMeasureFunc((room, widthMode, height, heightMode) => {
    const isFree = widthMode === yoga.MEASURE_MODE_UNDEFINED
    // A text 231 wide in a room of 100 takes ceil(2.31) = 3 lines, or 2 if `most` is 2. `|| 1`
    // gives an empty text one line.
    const lines = isFree ? 1 : Math.min(Math.ceil(width / Math.max(room, 1)) || 1, most || Infinity)
    const full = lines * lineHeight
    return {
      width: isFree ? width : Math.min(width, room),
      height: heightMode === yoga.MEASURE_MODE_UNDEFINED ? full : Math.min(full, height),
    }
  })
}

/**
 * Yoga answers positions relative to the parent, so the parent's corner is added on the way down.
 */
function readPlaces({node, children, ...box}: Unplaced, x: number, y: number): Box {
  const {left, top, width, height} = node.getComputedLayout()
  const place = {left: x + left, top: y + top, right: x + left + width, bottom: y + top + height}
  return {...box, place, children: children.map(child => readPlaces(child, place.left, place.top))}
}

const wordKinds: Record<string, string> = {
  ...{alignItems: 'ALIGN', alignSelf: 'ALIGN', alignContent: 'ALIGN', justifyContent: 'JUSTIFY'},
  ...{flexDirection: 'FLEX_DIRECTION', flexWrap: 'WRAP', overflow: 'OVERFLOW', display: 'DISPLAY'},
  positionType: 'POSITION_TYPE',
}
const sizes = /^(flex|flexGrow|flexShrink|flexBasis|aspectRatio|(min|max)?(width|height))$/i
/**
 * The first group may be empty, so `top` alone counts as a position. Plain `width` would match
 * here too, which is why applyStyle tries `sizes` first.
 */
const edges = /^(margin|padding|border|)(top|right|bottom|left|horizontal|vertical|start|end|)(width)?$/i
const gaps = /^(row|column)?gap$/i

function applyStyle(yoga: Yoga, node: Node, style: TextStyle) {
  const words = yoga as unknown as Record<string, number>
  // Builds the name of a Yoga constant: `space-between` for justifyContent reads
  // JUSTIFY_SPACE_BETWEEN.
  const readWord = (kind: string, word: unknown) =>
    words[`${kind}_${String(word).toUpperCase().replaceAll('-', '_')}`]
  const set = (name: string, ...values: unknown[]) => {
    const setters = node as unknown as Record<string, (...values: unknown[]) => void>
    setters[`set${name[0].toUpperCase()}${name.slice(1)}`](...values)
  }
  const {position = 'relative', inset, ...others} = style
  const all = {
    positionType: position,
    ...(inset !== undefined && {top: inset, right: inset, bottom: inset, left: inset}),
  }
  // An explicit `top` replaces the one from `inset`, as `others` is spread last. Names that fit no
  // pattern, such as colors, don't affect the layout and are passed over.
  for (const [name, value] of Object.entries({...all, ...others})) {
    const gap = gaps.exec(name)
    const edge = edges.exec(name)
    if (value === undefined || value === null) continue
    if (name in wordKinds) set(name, readWord(wordKinds[name], value))
    else if (sizes.test(name)) set(name, value)
    else if (gap) set('gap', readWord('GUTTER', gap[1] ?? 'all'), value)
    else if (edge) set(edge[1] || 'position', readWord('EDGE', edge[2] || 'all'), value)
  }
}
