import {StyleSheet, Text, type TextInputProps, View} from 'react-native'
import {AppSwitchRow} from '../AppSwitchRow'
import {AppTextInput} from '../AppTextInput'
import {VolumeStyleSlider} from '../VolumeStyleSlider'
import {ChoiceChips} from './ChoiceChips'
import type {FormField, FormFieldKind} from './formField.types'
import {PanelColorField} from './PanelColorField'
import {PictureField} from './PictureField'

type FormControlProps<Values extends object> = {
  field: FormField<Values>
  value: unknown
  onChange: (value: unknown) => void
  isDisabled: boolean
  accent?: string
  hint?: string
}

export function FormControl<Values extends object>({
  field,
  value,
  onChange,
  isDisabled,
  accent,
  hint,
}: FormControlProps<Values>) {
  const {kind = 'text', label} = field
  const text = String(value ?? '')

  switch (kind) {
    case 'switch':
      return (
        <AppSwitchRow label={label} value={Boolean(value)} onValueChange={onChange} disabled={isDisabled} />
      )
    case 'chips':
      return <ChoiceChips {...{label, value, onChange}} options={field.options ?? []} disabled={isDisabled} />
    case 'slider':
      return (
        <>
          <View style={styles.sliderRow}>
            <VolumeStyleSlider
              aria-label={label}
              value={Number(value)}
              onValueChange={onChange}
              min={field.min}
              max={field.max}
              step={field.step}
              accentColor={accent}
              disabled={isDisabled}
              style={styles.slider}
            />
            <Text style={styles.sliderValue}>
              {text}
              {field.unit && ` ${field.unit}`}
            </Text>
          </View>
          {field.ends && (
            <View style={styles.ends}>
              {field.ends.map(end => (
                <Text key={end} style={styles.end}>
                  {end}
                </Text>
              ))}
            </View>
          )}
        </>
      )
    case 'color':
      return (
        <PanelColorField
          {...{label, hint, onChange}}
          value={text}
          isRequired={field.isRequired}
          disabled={isDisabled}
          placeholder={field.placeholder}
          unset={field.unset}
        />
      )
    case 'image':
      return (
        <PictureField
          {...{label, onChange}}
          value={text}
          rule={field.picture}
          placeholder={field.placeholder}
          disabled={isDisabled}
        />
      )
    case 'value':
      return (
        <Text selectable style={styles.value}>
          {text || '—'}
        </Text>
      )
    default:
      return (
        <AppTextInput
          {...textKinds[kind]}
          aria-label={label}
          value={text}
          onChangeText={onChange}
          editable={!isDisabled}
          maxLength={field.maxLength}
          autoFocus={field.takesFocus}
          {...(field.placeholder && {placeholder: field.placeholder})}
          {...(field.keyboard && {keyboardType: field.keyboard})}
          {...(field.capitals && {
            autoCapitalize: field.capitals,
            autoCorrect: field.capitals === 'sentences' || field.capitals === 'words',
          })}
          style={isDisabled && styles.disabled}
        />
      )
  }
}

const textKinds: Partial<Record<FormFieldKind, TextInputProps>> = {
  longText: {multiline: true},
  password: {secureTextEntry: true, autoCapitalize: 'none', autoCorrect: false, autoComplete: 'new-password'},
  number: {keyboardType: 'numeric', autoCorrect: false},
  date: {placeholder: 'AAAA-MM-DD', keyboardType: 'numbers-and-punctuation', autoCorrect: false},
  time: {placeholder: 'HH:MM', keyboardType: 'numbers-and-punctuation', autoCorrect: false},
}

const styles = StyleSheet.create({
  sliderRow: {flexDirection: 'row', alignItems: 'center', gap: 16},
  slider: {flex: 1, width: 'auto'},
  sliderValue: {minWidth: 56, color: '#334155', fontSize: 14, fontWeight: '600', textAlign: 'right'},
  ends: {flexDirection: 'row', justifyContent: 'space-between', marginRight: 72},
  end: {color: '#64748b', fontSize: 12},
  value: {minHeight: 24, color: '#0f172a', fontSize: 15, lineHeight: 22},
  disabled: {backgroundColor: '#f1f5f9', color: '#64748b'},
})
