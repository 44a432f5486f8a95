/*
 * Gives BasicSwitchRow the look of a bordered box, with the label on the left and the switch on
 * the right.
 */
import {StyleSheet} from 'react-native'
import type {SwitchRowProps} from './AppSwitch'
import {BasicSwitchRow} from './BasicSwitchRow'

export function AppSwitchRow(props: SwitchRowProps) {
  return <BasicSwitchRow {...props} containerStyle={styles.row} labelStyle={styles.label} />
}

/**
 * The label's flex takes the free width, so long texts wrap before they reach the switch.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: 8,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#e5e7eb',
    backgroundColor: '#f8fafc',
    paddingHorizontal: 12,
    paddingVertical: 10,
  },
  label: {flex: 1, marginRight: 12, color: '#1f2937', fontSize: 13, fontWeight: '600'},
})
