/*
 * Shows the app's version as a small pill in a bottom corner of its parent, in a dark or a light
 * look. It is placed absolutely, so it takes no room in the layout.
 */
import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {APP_VERSION_LABEL} from '../config/appVersion'
import {isTvDevice} from '../platform/device'
import {useTvZoom} from './useTvZoom'

type AppVersionBadgeProps = {
  variant?: 'dark' | 'light'
  style?: StyleProp<ViewStyle>
}

export function AppVersionBadge({variant = 'dark', style}: AppVersionBadgeProps) {
  const isLight = variant === 'light'
  // Only the text grows with the zoom, 11 becoming 16.5 at 1.5; the padding stays.
  const fontSize = 11 * useTvZoom()
  // The pill sits on the left on a TV and on the right elsewhere. The caller's style comes last
  // and can override this.
  return (
    <View
      style={[
        styles.pill,
        isTvDevice() ? {left: 12} : {right: 12},
        isLight ? styles.lightPill : styles.darkPill,
        style,
      ]}
    >
      <Text style={[styles.text, {fontSize}, isLight ? styles.lightText : styles.darkText]}>
        {APP_VERSION_LABEL}
      </Text>
    </View>
  )
}

/**
 * Without pointerEvents "none" the pill would catch presses meant for what lies under it.
 */
const styles = StyleSheet.create({
  pill: {
    position: 'absolute',
    bottom: 10,
    zIndex: 8,
    borderRadius: 6,
    paddingHorizontal: 8,
    paddingVertical: 4,
    pointerEvents: 'none',
  },
  darkPill: {backgroundColor: 'rgba(15, 23, 42, 0.78)'},
  lightPill: {
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(148, 163, 184, 0.45)',
    backgroundColor: 'rgba(255, 255, 255, 0.92)',
  },
  text: {fontWeight: '600', letterSpacing: 0.3},
  darkText: {color: 'rgba(248, 250, 252, 0.88)'},
  lightText: {color: 'rgba(71, 85, 105, 0.95)'},
})
