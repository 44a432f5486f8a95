import {Pressable, StyleSheet, Text, View} from 'react-native'
import {Icon} from '../Icon'
import type {TablePager} from './console.types'

export function TablePagerRow({page, pages, onPage, label, isLoading}: TablePager & {isLoading: boolean}) {
  const last = Math.max(0, pages - 1)
  return (
    <View style={styles.row}>
      <Text style={styles.text}>{label ?? `Página ${Math.min(page, last) + 1} de ${last + 1}`}</Text>
      {isLoading && <Text style={styles.text}>Cargando…</Text>}
      <View style={styles.buttons}>
        <PageButton
          label="Página anterior"
          icon="chevron-back"
          isOff={page <= 0}
          onPress={() => onPage(page - 1)}
        />
        <PageButton
          label="Página siguiente"
          icon="chevron-forward"
          isOff={page >= last}
          onPress={() => onPage(page + 1)}
        />
      </View>
    </View>
  )
}

type PageButtonProps = {label: string; icon: string; isOff: boolean; onPress: () => void}

function PageButton({label, icon, isOff, onPress}: PageButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={isOff}
      onPress={onPress}
      style={({pressed}) => [styles.button, (pressed || isOff) && styles.faded]}
    >
      <Icon name={icon} size={18} color="#1e293b" />
    </Pressable>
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
  button: {
    width: 44,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#d1d5db',
  },
  faded: {opacity: 0.4},
})
