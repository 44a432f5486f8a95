import type {ReactNode} from 'react'
import {type StyleProp, View, type ViewStyle} from 'react-native'
import {useShell} from '../ui/shellContext'

type ResponsiveContentProps = {
  style?: StyleProp<ViewStyle>
  fullWidth?: boolean
  children?: ReactNode
}

/** Bounds the width of the home's content. */
export function ResponsiveContent({style, fullWidth = false, children}: ResponsiveContentProps) {
  const {metrics} = useShell()
  return (
    <View
      style={[
        {
          flex: 1,
          width: '100%',
          minWidth: 0,
          alignSelf: 'stretch',
          maxWidth: fullWidth ? '100%' : `${metrics.contentMaxWidthPct}%`,
          paddingHorizontal: fullWidth ? 0 : metrics.padH,
          paddingVertical: fullWidth ? 0 : metrics.padV,
        },
        style,
      ]}
    >
      {children}
    </View>
  )
}
