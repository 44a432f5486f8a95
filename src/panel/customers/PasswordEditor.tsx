/*
 * Shows a TV login's user name and password state, and lets staff type a new password. The parent
 * owns isOpen and loading, while the typed text is kept here, so closing the field doesn't by
 * itself lose it. Saving runs through onSave; on success the text is cleared, the parent is told
 * to close the editor and the user gets a message.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {AppTextInput} from '../../ui/AppTextInput'
import {useTellUser} from '../../ui/console/serverData'
import type {PanelCustomerCredential} from './customerCredentials'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'

type PasswordEditorProps = {
  credential: PanelCustomerCredential
  /** The user name that is shown where the login has none. */
  username?: string | null
  isOpen: boolean
  onToggle: (isOpen: boolean) => void
  loading: boolean
  /** Answers true when the password was changed. */
  onSave: (loginId: number, clave: string) => Promise<boolean | undefined>
  /** What is typed stays when the editor is closed, unless it begins empty each time. */
  beginsEmpty?: boolean
}

/** A TV login's user name and the state of its password, which is never shown. */
export function PasswordEditor({
  credential,
  username,
  isOpen,
  onToggle,
  loading,
  onSave,
  beginsEmpty = false,
}: PasswordEditorProps) {
  const [clave, setClave] = useState('')
  const {tell} = useTellUser()
  const {hasPassword, passwordReadable, loginId} = credential
  // A readable password gives a fixed row of dots, which tells nothing of its length. The leading
  // dot also decides the colour below, so a change of mask has to be made in both places.
  const state = hasPassword ? (passwordReadable ? '••••••••' : 'Protegida (no recuperable)') : 'Sin definir'

  const open = () => {
    // Clearing has to happen here because cancelling leaves the text in state.
    if (beginsEmpty) setClave('')
    onToggle(true)
  }
  const save = () =>
    void onSave(loginId, clave).then(isChanged => {
      // Undefined counts as failure just like false: the editor stays open with its text, ready
      // for another try.
      if (!isChanged) return
      setClave('')
      onToggle(false)
      tell('Clave actualizada', 'El cliente ya puede entrar con la nueva contraseña.')
    })
  // While loading, Enter is unbound and typing is ignored. Otherwise a second Enter would send
  // twice, and letters added after sending would vanish on success without having been saved.
  return (
    <View style={{gap: 8}}>
      <Text style={styles.text}>Usuario TV: {credential.usuarioCi || username || '—'}</Text>
      <Text style={styles.text}>
        Clave: <Text style={state.startsWith('•') ? undefined : styles.muted}>{state}</Text>
      </Text>
      {isOpen ? (
        <View style={customerRegistryStyles.line}>
          <AppTextInput
            aria-label="Nueva contraseña"
            value={clave}
            onChangeText={typed => !loading && setClave(typed)}
            onSubmitEditing={loading ? undefined : save}
            placeholder="Nueva clave para la app TV"
            secureTextEntry
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="new-password"
            style={styles.input}
          />
          <RegistryButton
            kind="Primary"
            title="Guardar clave"
            busyTitle={loading && '…'}
            disabled={loading}
            onPress={save}
          />
          <RegistryButton title="Cancelar" onPress={() => onToggle(false)} />
        </View>
      ) : (
        <View style={customerRegistryStyles.line}>
          <RegistryButton kind="Primary" title="Cambiar clave" onPress={open} />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  text: {color: CR_COLORS.textPrimary, fontSize: 14, lineHeight: 20},
  muted: {color: CR_COLORS.textSecondary},
  input: {flexGrow: 1, flexShrink: 1, flexBasis: 200, width: 'auto', minWidth: 180},
})
