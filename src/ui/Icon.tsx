import Ionicons from '@expo/vector-icons/Ionicons'
import type {ColorValue, StyleProp, TextStyle} from 'react-native'

// The first bundle carries one icon font. These glyphs come from outside it.
const substitutes: Record<string, string> = {cast: 'tv-outline', 'aspect-ratio': 'scan-outline'}

type IconProps = {name: string; size?: number; color?: ColorValue; style?: StyleProp<TextStyle>}

/** A decorative glyph: screen readers skip it, so the control around it carries the label. */
export function Icon({name, size = 20, color = '#FFFFFF', style}: IconProps) {
  return (
    <Ionicons
      name={toGlyph(name)}
      size={size}
      color={color}
      style={style}
      aria-hidden
      selectable={false}
      allowFontScaling={false}
    />
  )
}

/** Themes and servers send names too, so an unknown one must still draw something. */
function toGlyph(name: string) {
  const glyph = substitutes[name] ?? name
  return (glyph in Ionicons.glyphMap ? glyph : 'ellipse-outline') as keyof typeof Ionicons.glyphMap
}
