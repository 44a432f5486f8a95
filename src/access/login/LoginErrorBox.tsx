/*
 * Shows the login's error text beside an icon, in a box that fades in. The text doubles as the
 * element's key, so a different message mounts a new box and replays the fade.
 */
import {StyleSheet, Text} from 'react-native'
import {MotionView} from '../../platform/MotionView'
import {Icon} from '../../ui/Icon'
import type {LoginPalette} from './loginPalette'

/** Each new text comes up anew. */
export function LoginErrorBox({error, palette}: {error: string; palette: LoginPalette}) {
  // Without an error nothing is mounted, so no padded box takes up a gap in the card.
  if (!error) return null
  return (
    <MotionView
      key={error}
      poses={[{opacity: 0}, {opacity: 1}]}
      durationMs={220}
      easing="out"
      style={[styles.box, {backgroundColor: palette.errorBoxBg}]}
    >
      <Icon name="alert-circle" size={18} color={palette.errorText} />
      <Text role="alert" style={[styles.text, {color: palette.errorText}]}>
        {error}
      </Text>
    </MotionView>
  )
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: 10,
  },
  text: {flex: 1, fontSize: 14, lineHeight: 19, fontWeight: '600'},
})
