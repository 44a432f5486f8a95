import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {useLook} from '../theme/lookContext'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {
  colorWithAlpha,
  resolveChannelsPanelColor,
  resolvePrimaryColor,
  resolveTextColor,
} from '../theme/themeColors'
import {Icon} from './Icon'
import {SearchKey} from './SearchKey'
import {useShell} from './shellContext'

const characters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZÑ0123456789 -.']

export type SetSearchQuery = (query: string | ((previous: string) => string)) => void

type SearchLetterGridProps = {
  query: string
  setQuery: SetSearchQuery
  placeholder: string
  style?: StyleProp<ViewStyle>
}

/** Types a search with a remote, without the device's own keyboard. */
export function SearchLetterGrid({query, setQuery, placeholder, style}: SearchLetterGridProps) {
  const look = useLook()
  const {scaled: scale} = useShell()
  const panel = resolveChannelsPanelColor(look)
  const text = pickReadableTextOn(panel, resolveTextColor(look))
  const muted = colorWithAlpha(text, 0.45)
  const keySize = Math.max(44, scale(46))
  const smallText = {fontSize: Math.max(11, scale(12)), fontWeight: '600'} as const
  const keyLook = {
    minWidth: keySize,
    height: keySize,
    backgroundColor: colorWithAlpha(panel, 0.92),
    borderColor: colorWithAlpha(text, 0.28),
  }
  const toolLook = {minWidth: keySize, minHeight: keySize, opacity: query ? 1 : 0.35}

  return (
    <View style={[style, styles.column]}>
      <View style={[styles.line, {minHeight: keySize}]}>
        <Icon name="search" size={Math.max(16, scale(18))} color={muted} style={styles.searchIcon} />
        <Text numberOfLines={1} style={[styles.query, smallText, {color: query ? text : muted}]}>
          {query.trim() ? query : placeholder}
        </Text>
        <SearchKey
          label="Borrar"
          disabled={!query}
          onPress={() => setQuery(previous => previous.slice(0, -1))}
          style={toolLook}
        >
          <Icon name="backspace-outline" size={Math.max(18, scale(20))} color={muted} />
        </SearchKey>
        <SearchKey label="Limpiar" disabled={!query} onPress={() => setQuery('')} style={toolLook}>
          <Text style={[smallText, {color: pickReadableAccentOn(panel, resolvePrimaryColor(look))}]}>
            Limpiar
          </Text>
        </SearchKey>
      </View>
      <View style={styles.keys}>
        {characters.map(character => {
          const label = character === ' ' ? 'Espacio' : character
          return (
            <SearchKey
              key={character}
              label={label}
              onPress={() => setQuery(previous => previous + character)}
              style={[styles.letter, keyLook, character === ' ' && {minWidth: Math.max(88, keySize * 1.6)}]}
            >
              <Text style={{color: text, fontSize: Math.max(13, scale(14))}}>{label}</Text>
            </SearchKey>
          )
        })}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  column: {flexDirection: 'column', alignItems: 'stretch'},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6, marginBottom: 8},
  searchIcon: {marginRight: 2},
  query: {flex: 1},
  keys: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-start', gap: 6},
  letter: {borderWidth: 1},
})
