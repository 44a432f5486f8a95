import type {ReactNode} from 'react'
import {Pressable, StyleSheet} from 'react-native'
import {Icon} from '../Icon'
import type {TablePager} from './console.types'

type PagerButtonsProps = Pick<TablePager, 'page' | 'pages' | 'onPage'> & {
  color?: string
  /** Stands between them. */
  children?: ReactNode
}

/** One page back, and one on. */
export function PagerButtons({page, pages, onPage, color = '#1e293b', children}: PagerButtonsProps) {
  const turn = (label: string, icon: string, next: number) => {
    const isOff = next < 0 || next >= pages
    return (
      <Pressable
        role="button"
        aria-label={label}
        disabled={isOff}
        onPress={() => onPage(next)}
        style={({pressed}) => [styles.button, (pressed || isOff) && styles.faded]}
      >
        <Icon name={icon} size={20} color={isOff ? '#94a3b8' : color} />
      </Pressable>
    )
  }
  return (
    <>
      {turn('Página anterior', 'chevron-back', page - 1)}
      {children}
      {turn('Página siguiente', 'chevron-forward', page + 1)}
    </>
  )
}

const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#d1d5db',
    backgroundColor: '#FFFFFF',
  },
  faded: {opacity: 0.5},
})
