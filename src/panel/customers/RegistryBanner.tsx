/*
 * Shows the outcome of the last operation as a coloured line, or nothing while there is none.
 */
import {StyleSheet, Text} from 'react-native'
import type {FormFeedback} from './registryOperations'

/** How the last thing ended. */
export function RegistryBanner({feedback}: {feedback: FormFeedback | null}) {
  if (!feedback) return null
  // The type is also the key into styles, so a further type needs a style of the same name.
  const {type, message} = feedback
  return (
    <Text role={type === 'error' ? 'alert' : 'status'} style={[styles.banner, styles[type]]}>
      {message}
    </Text>
  )
}

const styles = StyleSheet.create({
  banner: {padding: 12, borderRadius: 10, borderWidth: 1, fontSize: 14, lineHeight: 20, fontWeight: '600'},
  success: {borderColor: '#86efac', backgroundColor: '#ecfdf5', color: '#166534'},
  error: {borderColor: '#fecaca', backgroundColor: '#fef2f2', color: '#b91c1c'},
})
