import {type RefObject, useEffect, useRef} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {requestTvFocus} from '../platform/tvFocus'
import {Icon} from './Icon'
import {fitTv} from './primeCarouselMetrics'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {TvButton} from './TvButton'
import {rowTrap} from './useRowTrap'

type GridPagerBarProps = {
  /** From 0. */
  page: number
  pages: number
  goPrev: () => void
  goNext: () => void
}

/** Turns the pages of a full-screen grid; nothing when there is only one. */
export function GridPagerBar({page, pages, goPrev, goNext}: GridPagerBarProps) {
  const shell = useShell()
  const tvRemote = useTvRemote()
  const prev = useRef<View>(null)
  const next = useRef<View>(null)
  const other = useRef<typeof prev>(null)
  // At either end the pressed button can't keep the remote.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page turns a moment after the press
  useEffect(() => {
    if (!tvRemote || !other.current) return
    if (page === 0 || page === pages - 1) requestTvFocus(other.current.current)
    other.current = null
  }, [page])
  if (pages < 2) return null
  const fontSize = fitTv(14, shell)
  const isNarrow = shell.width < 400
  const hasWords = shell.width >= 400
  return (
    <View {...rowTrap} style={[styles.bar, isNarrow && styles.narrowBar]}>
      <TurnButton
        label={hasWords ? 'Anterior' : ''}
        fullLabel="Página anterior"
        iconBefore="chevron-back"
        fontSize={fontSize}
        disabled={page === 0}
        hostRef={prev}
        onPress={() => {
          goPrev()
          other.current = next
        }}
      />
      <Text style={[styles.place, {fontSize}]}>
        Página {page + 1}
        <Text style={styles.total}> / {pages}</Text>
      </Text>
      <TurnButton
        label={hasWords ? 'Siguiente' : ''}
        fullLabel="Página siguiente"
        iconAfter="chevron-forward"
        fontSize={fontSize}
        disabled={page === pages - 1}
        hostRef={next}
        onPress={() => {
          goNext()
          other.current = prev
        }}
      />
    </View>
  )
}

type TurnButtonProps = {
  label: string
  fullLabel: string
  iconBefore?: string
  iconAfter?: string
  fontSize: number
  disabled: boolean
  hostRef: RefObject<View | null>
  onPress: () => void
}

function TurnButton({label, fullLabel, iconBefore, iconAfter, fontSize, ...control}: TurnButtonProps) {
  const {disabled} = control
  const color = disabled ? '#64748b' : '#f4f7fb'
  return (
    <TvButton
      {...control}
      accessibilityLabel={fullLabel}
      style={[styles.button, disabled && styles.disabled]}
    >
      <View style={styles.buttonContent}>
        {iconBefore && <Icon name={iconBefore} size={18} color={color} />}
        {!!label && <Text style={[styles.label, {color, fontSize}]}>{label}</Text>}
        {iconAfter && <Icon name={iconAfter} size={18} color={color} />}
      </View>
    </TvButton>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    paddingHorizontal: 12,
    paddingVertical: 10,
  },
  narrowBar: {gap: 8, paddingHorizontal: 6},
  place: {color: '#f4f7fb', fontWeight: '700', textAlign: 'center', minWidth: 86},
  total: {color: 'rgba(244,247,251,0.62)', fontWeight: '500'},
  button: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.08)',
  },
  disabled: {opacity: 0.45},
  buttonContent: {flexDirection: 'row', alignItems: 'center', gap: 6},
  label: {fontWeight: '700'},
})
