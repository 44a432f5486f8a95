import {StyleSheet, Text, View} from 'react-native'
import type {TablePager} from './console.types'
import {PagerButtons} from './PagerButtons'

export function TablePagerRow({page, pages, onPage, label, isLoading}: TablePager & {isLoading: boolean}) {
  const last = Math.max(0, pages - 1)
  return (
    <View style={styles.row}>
      <Text style={styles.text}>{label ?? `Página ${Math.min(page, last) + 1} de ${last + 1}`}</Text>
      {isLoading && <Text style={styles.text}>Cargando…</Text>}
      <View style={styles.buttons}>
        <PagerButtons {...{page, pages, onPage}} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderTopWidth: 1,
    borderTopColor: '#e2e8f0',
  },
  text: {color: '#64748b', fontSize: 13},
  buttons: {flex: 1, flexDirection: 'row', justifyContent: 'flex-end', gap: 8},
})
