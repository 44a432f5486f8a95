/*
 * Puts a visible label beside a switch and leaves the styling of both box and label to the caller.
 */
import {type StyleProp, Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {AppSwitch, type SwitchRowProps} from './AppSwitch'

type BasicSwitchRowProps = SwitchRowProps & {
  containerStyle?: StyleProp<ViewStyle>
  labelStyle?: StyleProp<TextStyle>
}

export function BasicSwitchRow({
  label,
  value,
  onValueChange,
  disabled,
  containerStyle,
  labelStyle,
}: BasicSwitchRowProps) {
  // The label goes to the switch as well, since the text beside it isn't tied to it for screen
  // readers.
  return (
    <View style={containerStyle}>
      <Text style={labelStyle}>{label}</Text>
      <AppSwitch {...{label, value, onValueChange, disabled}} />
    </View>
  )
}
