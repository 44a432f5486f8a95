import {StyleSheet, View, type ViewStyle} from 'react-native'
import type {KeptViewComponent} from './KeptView.types'

export const KeptView: KeptViewComponent = ({isHidden, children}) => (
  <View style={[styles.layer, isHidden && hidden]}>{children}</View>
)

const hidden = {visibility: 'hidden'} as unknown as ViewStyle
const styles = StyleSheet.create({layer: {position: 'absolute', inset: 0}})
