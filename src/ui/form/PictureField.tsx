import {Image, StyleSheet, View} from 'react-native'
import {isInlineImage} from '../../theme/pickLogoUrl'
import {AppTextInput} from '../AppTextInput'
import {CustomButton} from '../CustomButton'
import {FieldNote} from './FieldNote'
import type {PictureRule} from './formField.types'
import {PictureButton} from './PictureButton'

type PictureFieldProps = {
  label: string
  value: string
  onChange: (value: string) => void
  rule?: PictureRule
  placeholder?: string
  disabled?: boolean
}

/** A web address, or a picture of the user's own. */
export function PictureField({
  label,
  value,
  onChange,
  rule,
  placeholder = 'https://…',
  disabled = false,
}: PictureFieldProps) {
  const isEmbedded = isInlineImage(value)
  return (
    <View style={styles.field}>
      {!!value && (
        <View>
          <FieldNote text={rule?.caption} isAbove />
          <Image
            key={value}
            source={{uri: value}}
            resizeMode="contain"
            role="img"
            aria-label={label}
            style={styles.preview}
          />
        </View>
      )}
      <AppTextInput
        aria-label={label}
        value={isEmbedded ? '' : value}
        onChangeText={onChange}
        editable={!disabled}
        autoCapitalize="none"
        autoCorrect={false}
        keyboardType="url"
        placeholder={isEmbedded ? 'Imagen cargada desde archivo' : placeholder}
      />
      <View style={styles.buttons}>
        <PictureButton rule={rule} label={rule?.buttonLabel} disabled={disabled} onPick={onChange} />
        {!!value && (
          <CustomButton
            title="Quitar imagen"
            variant="danger"
            disabled={disabled}
            onPress={() => onChange('')}
          />
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  field: {gap: 8},
  preview: {
    width: '100%',
    maxWidth: 320,
    height: 120,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#e2e8f0',
    backgroundColor: '#e2e8f0',
  },
  buttons: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
})
