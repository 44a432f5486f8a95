import {StyleSheet, Text, View} from 'react-native'
import {PagerButtons} from '../../ui/console/PagerButtons'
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
  const end = Math.min((page + 1) * pageSize, totalItems)
  return (
    <View style={styles.row}>
      <PagerButtons page={page} pages={totalPages} onPage={onPageChange} color={CR_COLORS.brand}>
        <Text style={styles.text}>
          {bottom ? `${page * pageSize + 1}–${end} de ${totalItems}` : `Página ${page + 1} de ${totalPages}`}
        </Text>
      </PagerButtons>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 14},
  text: {minWidth: 110, color: CR_COLORS.textSecondary, fontSize: 13, textAlign: 'center'},
})
