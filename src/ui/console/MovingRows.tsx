import {type ReactNode, useLayoutEffect, useRef} from 'react'
import {type StyleProp, View, type ViewStyle} from 'react-native'
import {restMovedControls} from '../../platform/movedControls'

type MovingRowsProps = {
  /** Nothing here is changed by a single press. */
  isOff?: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** Rows of which one press changes something. A press on what has just moved under the hand doesn't count. */
export function MovingRows({isOff = false, style, children}: MovingRowsProps) {
  const rows = useRef<View>(null)
  useLayoutEffect(() => (isOff ? undefined : restMovedControls(rows.current)), [isOff])
  return (
    <View ref={rows} style={style}>
      {children}
    </View>
  )
}
