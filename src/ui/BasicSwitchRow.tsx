import {type StyleProp, Switch, Text, type TextStyle, View, type ViewStyle} from 'react-native'

export type SwitchRowProps = {
  label: string
  value: boolean
  onValueChange?: (value: boolean) => void
  disabled?: boolean
}

type BasicSwitchRowProps = SwitchRowProps & {
  containerStyle?: StyleProp<ViewStyle>
  labelStyle?: StyleProp<TextStyle>
}

// Browsers draw the thumb of a switch that is on in a green of their own.
const browserThumb = {activeThumbColor: '#FFFFFF'}

export function BasicSwitchRow({
  label,
  value,
  onValueChange,
  disabled,
  containerStyle,
  labelStyle,
}: BasicSwitchRowProps) {
  return (
    <View style={containerStyle}>
      <Text style={labelStyle}>{label}</Text>
      <Switch
        aria-label={label}
        value={value}
        onValueChange={onValueChange}
        disabled={disabled}
        trackColor={{false: '#cbd5e1', true: '#2563eb'}}
        thumbColor="#FFFFFF"
        {...browserThumb}
      />
    </View>
  )
}
