import type {FocusGuideProps, ViewProps} from 'react-native'

const traps = {
  top: {trapFocusUp: true, trapFocusLeft: true, trapFocusRight: true},
  bottom: {trapFocusDown: true, trapFocusLeft: true, trapFocusRight: true},
  left: {trapFocusLeft: true, trapFocusUp: true, trapFocusDown: true},
  right: {trapFocusRight: true, trapFocusUp: true, trapFocusDown: true},
  /** The page next to a menu, which its first and last controls would lead into. */
  besideMenu: {trapFocusUp: true, trapFocusDown: true},
  /** The page above or below a bar. */
  alongBar: {trapFocusLeft: true, trapFocusRight: true},
} satisfies Record<string, FocusGuideProps>

/**
 * For the bar or menu at an edge of the window: an Android television would look past it for what a list has scrolled
 * away. Without `collapsable` its buttons would be no children of the view that holds them.
 */
export const trapFocusAt = (edge: keyof typeof traps): ViewProps => ({...traps[edge], collapsable: false})
