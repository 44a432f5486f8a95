/*
 * Draws the player's timeline in two forms, one for a title and one for a live stream. Both read
 * the pane's position store and run the same scrub hook, and both show the hook's preview while
 * there is one and the played share otherwise. The title form gives the hook a seek function and
 * leaves drawing and touch to the shared bar. The live form gives the hook none and draws its own
 * track from the chrome styles.
 */
import {StyleSheet, Text, View} from 'react-native'
import {usePlaybackPosition} from '../playback/usePlaybackPosition'
import {useShell} from '../ui/shellContext'
import {formatPlayerTime} from './formatPlayerTime'
import type {PlayerDockProps} from './PlayerDock'
import {PlayerProgressBar} from './PlayerProgressBar'
import {resolveShownRatio, useProgressScrub} from './useProgressScrub'

/**
 * Picked from the dock's props, so the dock can spread its own props into either form.
 */
type PaneProgressProps = Pick<
  PlayerDockProps,
  'pane' | 'layout' | 'palette' | 'chromeStyles' | 'revealControls' | 'tvMode'
>

/** Draws itself with each tick, so that the dock around it need not. */
export function TitleProgress({pane, layout, palette, revealControls, tvMode}: PaneProgressProps) {
  const {positionStore, seekTo} = pane
  const shell = useShell()
  const {positionMillis, durationMillis} = usePlaybackPosition(positionStore)
  // What is left in scrub goes to the bar unchanged, so the hook's names (trackRef, onLayout,
  // onScrubStart, onScrub, onScrubEnd) have to match the bar's props.
  const {previewRatio, ...scrub} = useProgressScrub({positionStore, seekTo, revealControls})
  // The test is ?? and not ||, because a drag to the very start gives a preview of 0, which must
  // still win over the played share.
  const ratio = previewRatio ?? resolveShownRatio(positionMillis, durationMillis)
  const fontSize = shell.scaled(11)

  // A ratio of 0.257 is told to a screen reader as 26. In TV mode the tabIndex of -1 takes the bar
  // out of the tab order. A length of one second or less counts as unknown and shows as --:--.
  return (
    <View style={styles.title}>
      <PlayerProgressBar
        {...scrub}
        ratio={ratio}
        accent={palette.progressFill}
        trackColor="rgba(255,255,255,0.28)"
        knobColor={palette.progressKnob}
        knobSize={16}
        height={Math.max(layout.progressH, shell.scaled(8))}
        marginBottom={0}
        hitPaddingVertical={10}
        sliderProps={{
          role: 'slider',
          'aria-label': 'Progreso',
          'aria-valuemin': 0,
          'aria-valuemax': 100,
          'aria-valuenow': Math.round(ratio * 100),
          'aria-valuetext': formatPlayerTime(positionMillis),
          tabIndex: tvMode ? -1 : 0,
        }}
      />
      <View style={styles.times}>
        <Text style={[styles.position, {fontSize}]}>{formatPlayerTime(positionMillis)}</Text>
        <Text style={[styles.duration, {fontSize}]}>
          {durationMillis > 1000 ? formatPlayerTime(durationMillis) : '--:--'}
        </Text>
      </View>
    </View>
  )
}

/** A live stream can't be sought, though some tell a length: the knob follows the finger and returns. */
export function LiveTrack({pane, layout, palette, chromeStyles, revealControls}: PaneProgressProps) {
  const {positionStore} = pane
  const shell = useShell()
  const {positionMillis, durationMillis} = usePlaybackPosition(positionStore)
  // The handlers are taken out by name because a plain View wants them under its responder props,
  // unlike the shared bar.
  const {previewRatio, trackRef, onLayout, onScrubStart, onScrub, onScrubEnd} = useProgressScrub({
    positionStore,
    revealControls,
  })
  const ratio = previewRatio ?? resolveShownRatio(positionMillis, durationMillis)
  // Kept to a tenth of a percent: 0.3337 becomes 334, then 33.4%. Fill width and knob offset use
  // this same string, so the knob stays on the end of the fill.
  const place = `${Math.round(ratio * 1000) / 10}%` as const
  const height = Math.max(layout.progressH, shell.scaled(8))

  // The outer View takes the touch, and its padding makes it taller than the thin track. A touch
  // that another view takes over ends the scrub just as a release does, so no preview is left
  // hanging.
  return (
    <View
      style={{paddingVertical: 14, marginBottom: layout.isNarrow ? 2 : 4}}
      onLayout={onLayout}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderGrant={onScrubStart}
      onResponderMove={onScrub}
      onResponderRelease={onScrubEnd}
      onResponderTerminate={onScrubEnd}
    >
      <View ref={trackRef} style={styles.liveTrack}>
        <View style={[chromeStyles.progressTrack, {height, marginBottom: 0}]}>
          <View style={[chromeStyles.progressFill, {width: place}]} />
        </View>
        <View style={[styles.knob, {left: place, backgroundColor: palette.progressKnob}]} />
      </View>
    </View>
  )
}

/**
 * The knob's left margin is minus half its width, which puts its centre, not its edge, on the
 * played point.
 */
const styles = StyleSheet.create({
  title: {marginBottom: 10},
  times: {flexDirection: 'row', justifyContent: 'space-between'},
  position: {color: '#e2e8f0', fontWeight: '700', fontVariant: ['tabular-nums']},
  duration: {color: '#94a3b8', fontWeight: '600', fontVariant: ['tabular-nums']},
  liveTrack: {justifyContent: 'center', pointerEvents: 'none'},
  knob: {
    position: 'absolute',
    width: 16,
    height: 16,
    marginLeft: -8,
    borderRadius: 8,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(15, 23, 42, 0.6)',
  },
})
