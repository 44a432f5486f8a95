import type {ComponentProps} from 'react'
import {StyleSheet, View} from 'react-native'
import {AppTextInput} from '../AppTextInput'
import {CustomButton} from '../CustomButton'

type EntryLineProps = Omit<ComponentProps<typeof AppTextInput>, 'onSubmitEditing' | 'style'> & {
  /** What the button does with the text; so does Enter. */
  action: string
  variant?: string
  isBusy?: boolean
  onEnter: () => void
}

/** A text and the button beside it. */
export function EntryLine({action, variant, isBusy = false, onEnter, ...input}: EntryLineProps) {
  return (
    <View style={styles.line}>
      <AppTextInput {...input} onSubmitEditing={onEnter} style={styles.input} />
      <CustomButton
        title={isBusy ? '…' : action}
        accessibilityLabel={action}
        variant={variant}
        onPress={onEnter}
        style={styles.button}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  line: {flexDirection: 'row', gap: 10},
  input: {flex: 1, width: 'auto', minWidth: 0},
  button: {minWidth: 96},
})
