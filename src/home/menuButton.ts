import {StyleSheet} from 'react-native'
import {useLook} from '../theme/lookContext'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {resolveTextColor} from '../theme/themeColors'

const GROUND = '#111111'

/** Of what stands on the navigation's dark buttons and in its menu. */
export const useGlyphColor = () => pickReadableTextOn(GROUND, resolveTextColor(useLook()))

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
    backgroundColor: GROUND,
  },
})
