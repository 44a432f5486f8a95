import {StyleSheet} from 'react-native'
import {useLook} from '../theme/lookContext'

/** Of the glyphs on the navigation's dark buttons. */
export const useGlyphColor = () => useLook().textColor || '#EAF2FF'

export const menuButtonStyle = (side: number) => [styles.button, {width: side, height: side}]

const styles = StyleSheet.create({
  button: {
    minWidth: 0,
    minHeight: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.18)',
    backgroundColor: '#111111',
  },
})
