import type {ReactNode} from 'react'
import {type StyleProp, View, type ViewStyle} from 'react-native'
import type {ShellLayout} from '../ui/useShellLayout'

type ResponsiveContentProps = {
  shell?: Pick<ShellLayout, 'metrics'> | null
  style?: StyleProp<ViewStyle>
  fullWidth?: boolean
  children?: ReactNode
}

/** Bounds the width of the home's content. */
export function ResponsiveContent({shell, style, fullWidth = false, children}: ResponsiveContentProps) {
  const metrics = fullWidth ? undefined : shell?.metrics
  return (
    <View
      style={[
        {
          flex: 1,
          width: '100%',
          minWidth: 0,
          alignSelf: 'stretch',
          maxWidth: metrics ? `${metrics.contentMaxWidthPct}%` : '100%',
          paddingHorizontal: fullWidth ? 0 : (metrics?.padH ?? '4%'),
          paddingVertical: metrics?.padV ?? 0,
        },
        style,
      ]}
    >
      {children}
    </View>
  )
}
