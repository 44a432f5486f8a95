import type {FocusGuideProps, ViewProps} from 'react-native'
import {useLook} from '../theme/lookContext'
import {resolveNavigationPlacement} from '../theme/navigationMode'

/** For a row of controls on a page that covers the menu. */
export const rowTrap: ViewProps & FocusGuideProps = {
  trapFocusLeft: true,
  trapFocusRight: true,
  collapsable: false,
}

/**
 * For a row of controls: beyond its end an Android television would go on to the bar, or to what another row has
 * scrolled away. A menu at the side stays in reach.
 */
export function useRowTrap(): ViewProps {
  const placement = resolveNavigationPlacement(useLook())
  const traps = {trapFocusLeft: placement !== 'left', trapFocusRight: placement !== 'right'}
  return {...traps, collapsable: false}
}
