/*
 * Draws a thin bar whose fill glides to the used share of the allowance and turns from green to
 * amber once the allowance is reached.
 */
import {StyleSheet, View} from 'react-native'
import {GlideView} from '../../platform/GlideView'
import {useMenuLook} from './useMenuLook'

/** How much of the account's screens is in use. */
export function UsageBar({used, allowed}: {used: number; allowed: number}) {
  const {scale} = useMenuLook()
  // An allowance of 0 counts as 1, which avoids dividing by zero; 3 used of 2 stops at a full bar.
  const share = Math.min(1, Math.max(0, used / Math.max(1, allowed)))
  return (
    <View style={[styles.track, {height: scale(6), borderRadius: scale(3)}]}>
      <GlideView
        to={{width: share}}
        durationMs={650}
        style={[styles.fill, {backgroundColor: used >= allowed ? '#f59e0b' : '#22c55e'}]}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  track: {width: '100%', overflow: 'hidden', backgroundColor: 'rgba(255, 255, 255, 0.1)'},
  fill: {height: '100%'},
})
