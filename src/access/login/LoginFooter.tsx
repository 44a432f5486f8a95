/*
 * Prints one centred line with the app's name, or a fixed name without one, if the look allows.
 */
import {StyleSheet, Text} from 'react-native'
import type {LoginLook} from './loginLayout.types'

export function LoginFooter({look, color}: {look: LoginLook; color: string}) {
  return look.showPlatformFooter && <Text style={[styles.footer, {color}]}>{look.appName || 'Tovix'}</Text>
}

const styles = StyleSheet.create({footer: {fontSize: 12, textAlign: 'center'}})
