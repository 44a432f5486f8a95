import {StyleSheet, Text, View} from 'react-native'
import type {CatalogChannel} from '../../theme/catalogTypes'
import {AppSwitch} from '../../ui/AppSwitch'

type ChannelToggleRowProps = {channel: CatalogChannel; isOn: boolean; onToggle: (isOn: boolean) => void}

export function ChannelToggleRow({channel, isOn, onToggle}: ChannelToggleRowProps) {
  const name = channel.name?.trim() || 'Canal'
  return (
    <View style={[styles.row, isOn && styles.on]}>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {!!channel.groupTitle && (
          <Text numberOfLines={1} style={styles.group}>
            Lista: {channel.groupTitle}
          </Text>
        )}
      </View>
      <AppSwitch label={name} value={isOn} onValueChange={onToggle} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderBottomWidth: 1,
    borderBottomColor: '#eef2f7',
  },
  on: {backgroundColor: '#eff6ff'},
  texts: {flex: 1, minWidth: 0},
  name: {color: '#0f172a', fontSize: 14, fontWeight: '600'},
  group: {marginTop: 1, color: '#64748b', fontSize: 12},
})
