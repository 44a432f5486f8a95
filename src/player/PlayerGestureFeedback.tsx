/*
 * Shows the label of the current touch gesture on a card in the middle of the picture.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {PlayerGestureLabel} from './usePlayerTouchGestures'

export function PlayerGestureFeedback({feedback}: {feedback?: PlayerGestureLabel | null}) {
  // An empty label counts as no feedback, otherwise a bare card would stand over the picture.
  if (!feedback?.label) return null
  return (
    <View style={styles.cover}>
      <View style={styles.card}>
        <Text style={styles.label}>{feedback.label}</Text>
      </View>
    </View>
  )
}

/**
 * The cover fills its parent but takes no touches, so the gesture goes on reaching the view
 * beneath it.
 */
const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    // Above the controls that the gesture brought up.
    zIndex: 31,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  card: {
    minWidth: 88,
    alignItems: 'center',
    paddingHorizontal: 18,
    paddingVertical: 12,
    borderRadius: 14,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.18)',
    backgroundColor: 'rgba(2, 6, 23, 0.82)',
  },
  label: {color: '#f8fafc', fontSize: 22, fontWeight: '800', textAlign: 'center'},
})
