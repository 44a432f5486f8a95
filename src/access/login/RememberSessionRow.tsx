/*
 * Draws the labelled switch that decides whether the session is remembered, in one of two forms.
 * With `remote` given, the whole row is a single focusable button around a hand-drawn track and
 * thumb; without it the platform's Switch takes the change. Neither form keeps state: the value
 * comes in through `form` and a change goes out through its callback, so the switch stays in its
 * new place only once the parent passes the new value back.
 */
import {StyleSheet, Switch, Text, View} from 'react-native'
import type {TvHostRef} from '../../ui/TvFocusPressable'
import {TvFocusPressable} from '../../ui/TvFocusPressable'
import type {LoginLayoutProps} from './loginLayout.types'

type RememberSessionRowProps = {
  form: LoginLayoutProps
  labelColor: string
  isLocked: boolean
  /** On a television the whole row takes the focus. */
  remote?: {hostRef: TvHostRef; onFocus: () => void; onBlur: () => void}
}

const colors = {off: '#EF4444', on: '#22C55E'}
// Browsers draw the thumb of a switch that is on in a green of their own.
const browserThumb = {activeThumbColor: '#FFFFFF'}

export function RememberSessionRow({form, labelColor, isLocked, remote}: RememberSessionRowProps) {
  const {rememberSession: isOn, onRememberSessionChange} = form
  const label = form.look.rememberSessionLabel
  const text = <Text style={[styles.label, {color: labelColor}]}>{label}</Text>
  if (remote) {
    // The track and thumb are plain views, so the row's own press has to send the opposite of the
    // current value, and the spoken label has to carry the state that a real switch would
    // announce.
    return (
      <TvFocusPressable
        {...remote}
        variant="row"
        accessibilityLabel={`${label}: ${isOn ? 'sí' : 'no'}`}
        disabled={isLocked}
        onPress={() => onRememberSessionChange(!isOn)}
        style={styles.focusable}
      >
        <View style={styles.row}>
          {text}
          <View style={[styles.track, {backgroundColor: isOn ? colors.on : colors.off}]}>
            <View style={[styles.thumb, isOn && styles.thumbOn]} />
          </View>
        </View>
      </TvFocusPressable>
    )
  }
  return (
    <View style={styles.row}>
      {text}
      <Switch
        aria-label={label}
        value={isOn}
        onValueChange={onRememberSessionChange}
        disabled={isLocked}
        trackColor={{false: colors.off, true: colors.on}}
        thumbColor="#FFFFFF"
        {...browserThumb}
      />
    </View>
  )
}

/**
 * The track's 44 less 3 of padding on either side leaves 38; the thumb takes 18 of that, so a
 * shift of 20 puts it exactly at the far end. Change one of these and the others must follow.
 */
const styles = StyleSheet.create({
  focusable: {width: '100%', paddingHorizontal: 6, paddingVertical: 2, borderRadius: 10},
  row: {
    width: '100%',
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  label: {flexShrink: 1, fontSize: 14, fontWeight: '600'},
  track: {width: 44, height: 24, padding: 3, borderRadius: 12},
  thumb: {width: 18, height: 18, borderRadius: 9, backgroundColor: '#FFFFFF'},
  thumbOn: {transform: [{translateX: 20}]},
})
