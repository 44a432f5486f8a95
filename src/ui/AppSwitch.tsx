import {Switch} from 'react-native'

export type SwitchRowProps = {
  label: string
  value: boolean
  onValueChange?: (value: boolean) => void
  disabled?: boolean
}

// Browsers draw the thumb of a switch that is on in a green of their own.
const browserThumb = {activeThumbColor: '#FFFFFF'}

/** The label is for those who can't see what stands beside it. */
export function AppSwitch({label, value, onValueChange, disabled}: SwitchRowProps) {
  return (
    <Switch
      aria-label={label}
      value={value}
      onValueChange={onValueChange}
      disabled={disabled}
      trackColor={{false: '#cbd5e1', true: '#2563eb'}}
      thumbColor="#FFFFFF"
      {...browserThumb}
    />
  )
}
