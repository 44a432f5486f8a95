import {type ColorValue, StyleSheet, type ViewStyle} from 'react-native'

type RaisedSurface = {
  backgroundColor?: ColorValue
  borderColor?: ColorValue
  borderRadius?: number
  intensity?: 'soft' | 'medium' | 'strong'
}

export function surfaceRaised({
  backgroundColor,
  borderColor,
  borderRadius = 12,
  intensity = 'medium',
}: RaisedSurface): ViewStyle {
  return {
    backgroundColor,
    borderColor,
    borderRadius,
    borderWidth: StyleSheet.hairlineWidth * 2,
    elevation: intensity === 'soft' ? 4 : intensity === 'strong' ? 10 : 6,
  }
}

export function surfaceBar({
  backgroundColor,
  borderBottomColor,
}: {
  backgroundColor?: ColorValue
  borderBottomColor?: ColorValue
}): ViewStyle {
  return {backgroundColor, borderBottomColor, borderBottomWidth: StyleSheet.hairlineWidth * 2, elevation: 2}
}
