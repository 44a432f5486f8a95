import {StyleSheet, TVFocusGuideView} from 'react-native'
import type {KeptViewComponent} from './KeptView.types'

export const KeptView: KeptViewComponent = ({isHidden, children}) => (
  <TVFocusGuideView
    focusable={!isHidden}
    pointerEvents={isHidden ? 'none' : 'auto'}
    accessibilityElementsHidden={isHidden}
    importantForAccessibility={isHidden ? 'no-hide-descendants' : 'auto'}
    style={[styles.layer, isHidden && styles.hidden]}
  >
    {children}
  </TVFocusGuideView>
)

const styles = StyleSheet.create({
  layer: {position: 'absolute', inset: 0},
  hidden: {opacity: 0},
})
