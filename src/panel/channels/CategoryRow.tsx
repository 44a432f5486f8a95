/*
 * Draws one row of the category list: a mark, a name and a line of detail. The two handlers decide
 * what can be pressed: `onPress` turns the body into a button, and `onRemove` adds a cross beside
 * it. The cross is a sibling of the body, not a child, so removing a category doesn't also select
 * it.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'

type CategoryRowProps = {
  mark: string
  name: string
  detail: string
  isActive?: boolean
  /**
   * Affects the cross alone; the row can still be chosen.
   */
  isDisabled?: boolean
  /** Without it the row stays as it is. */
  onPress?: () => void
  /**
   * Without it no cross is drawn.
   */
  onRemove?: () => void
}

export function CategoryRow({
  mark,
  name,
  detail,
  isActive = false,
  isDisabled = false,
  onPress,
  onRemove,
}: CategoryRowProps) {
  // Built once for both forms of the row, pressable or plain, so they look alike. The mark is
  // hidden from screen readers, being no more than decoration beside the name.
  const content = (
    <>
      <Text aria-hidden style={styles.mark}>
        {mark}
      </Text>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.detail}>{detail}</Text>
      </View>
    </>
  )
  return (
    <View style={[styles.row, isActive && styles.active]}>
      {onPress ? (
        <Pressable
          role="button"
          aria-label={name}
          aria-pressed={isActive}
          onPress={onPress}
          style={styles.press}
        >
          {content}
        </Pressable>
      ) : (
        <View style={styles.press}>{content}</View>
      )}
      {onRemove && (
        <Pressable
          role="button"
          aria-label={`Eliminar categoría ${name}`}
          disabled={isDisabled}
          onPress={onRemove}
          style={[styles.remove, isDisabled && styles.disabled]}
        >
          <Text style={styles.cross}>×</Text>
        </Pressable>
      )}
    </View>
  )
}

/**
 * The left border is 4 wide in every row, and `active` changes only colours, so choosing a row
 * doesn't shift its content. `minWidth: 0` lets a long name shrink and wrap instead of pushing the
 * cross out.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    marginBottom: 6,
    borderRadius: 8,
    borderWidth: 1,
    borderLeftWidth: 4,
    borderColor: '#e2e8f0',
    backgroundColor: '#FFFFFF',
  },
  active: {borderColor: '#bfdbfe', borderLeftColor: '#2563eb', backgroundColor: '#eff6ff'},
  press: {flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 10, padding: 8},
  mark: {
    width: 32,
    height: 32,
    borderRadius: 6,
    color: '#334155',
    fontSize: 15,
    lineHeight: 32,
    fontWeight: '700',
    textAlign: 'center',
    backgroundColor: '#e2e8f0',
  },
  texts: {flex: 1, minWidth: 0},
  name: {color: '#0f172a', fontSize: 14, fontWeight: '600'},
  detail: {color: '#64748b', fontSize: 12},
  remove: {width: 44, height: 44, alignItems: 'center', justifyContent: 'center'},
  disabled: {opacity: 0.45},
  cross: {color: '#64748b', fontSize: 20},
})
