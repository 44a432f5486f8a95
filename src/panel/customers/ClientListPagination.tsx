import {Pressable, StyleSheet, Text, View} from 'react-native'
import {Icon} from '../../ui/Icon'
import {CR_COLORS} from './registryLook'

type ClientListPaginationProps = {
  /** Counted from 0. */
  page: number
  totalPages: number
  totalItems: number
  pageSize: number
  onPageChange: (page: number) => void
  /** Below its list it tells the rows instead of the page. */
  bottom?: boolean
}

export function ClientListPagination({
  page,
  totalPages,
  totalItems,
  pageSize,
  onPageChange,
  bottom = false,
}: ClientListPaginationProps) {
  if (totalPages <= 1) return null
  const last = totalPages - 1
  const end = Math.min((page + 1) * pageSize, totalItems)
  const turn = (label: string, icon: string, next: number, isOff: boolean) => (
    <Pressable
      role="button"
      aria-label={label}
      disabled={isOff}
      onPress={() => onPageChange(next)}
      style={[styles.button, isOff && styles.faded]}
    >
      <Icon name={icon} size={20} color={isOff ? '#cbd5e1' : CR_COLORS.brand} />
    </Pressable>
  )
  return (
    <View style={styles.row}>
      {turn('Página anterior', 'chevron-back', Math.max(0, page - 1), page <= 0)}
      <Text style={styles.text}>
        {bottom ? `${page * pageSize + 1}–${end} de ${totalItems}` : `Página ${page + 1} de ${totalPages}`}
      </Text>
      {turn('Página siguiente', 'chevron-forward', Math.min(last, page + 1), page >= last)}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 14},
  button: {
    width: 44,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: CR_COLORS.border,
    backgroundColor: CR_COLORS.surface,
  },
  faded: {opacity: 0.5},
  text: {minWidth: 110, color: CR_COLORS.textSecondary, fontSize: 13, textAlign: 'center'},
})
