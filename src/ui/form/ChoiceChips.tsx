import {Pressable, StyleSheet, Text, View} from 'react-native'
import {Icon} from '../Icon'
import type {FormOption} from './formField.types'

type ChoiceChipsProps = {
  label: string
  options: readonly FormOption[]
  value: unknown
  onChange: (value: unknown) => void
  disabled?: boolean
}

export function ChoiceChips({label, options, value, onChange, disabled = false}: ChoiceChipsProps) {
  return (
    <View role="radiogroup" aria-label={label} style={styles.row}>
      {options.map(option => {
        const isChosen = option.value === value
        return (
          <Pressable
            key={String(option.value)}
            role="radio"
            aria-checked={isChosen}
            aria-label={option.label}
            disabled={disabled}
            onPress={() => onChange(option.value)}
            style={({pressed}) => [
              styles.chip,
              isChosen && styles.chosen,
              pressed && styles.pressed,
              disabled && styles.disabled,
            ]}
          >
            {option.icon && <Icon name={option.icon} size={16} color={isChosen ? '#1d4ed8' : '#64748b'} />}
            <Text style={[styles.text, isChosen && styles.chosenText]}>{option.label}</Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {maxWidth: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  chip: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#d1d5db',
    backgroundColor: '#FFFFFF',
  },
  chosen: {borderColor: '#2563eb', backgroundColor: '#eff6ff'},
  pressed: {opacity: 0.75},
  disabled: {opacity: 0.5},
  text: {color: '#475569', fontSize: 14, fontWeight: '500'},
  chosenText: {color: '#1d4ed8', fontWeight: '700'},
})
