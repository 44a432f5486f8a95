/*
 * Draws a mock player: a button opens a 16:9 frame that holds a still picture in place of a video,
 * with the controls laid over it. `isPlaying` decides both whether the frame is mounted and which
 * playback address the chrome hook gets. The hook's result flows down from there: its context
 * wraps the frame, `showControls` tells the catcher and the shell whether the controls are up, and
 * `fadeOpacity` goes to the shell. The way back is `revealControls`, which the catcher calls
 * through `onActivate`.
 */
import {useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {HeroArtFill} from '../HeroArtFill'
import {Icon} from '../Icon'
import {PlayerControlTvBtn} from '../PlayerControlTvBtn'
import {useTvRemote} from '../TVNavigationProvider'
import {TvButton} from '../TvButton'
import {TvPlayerControlsShell} from '../TvPlayerControlsShell'
import {TvPlayerDpadCatcher} from '../TvPlayerDpadCatcher'
import {PlayerControlsChromeContext, usePlayerControlsChrome} from '../usePlayerControlsChrome'
import {drawCover} from './galleryArt'
import {galleryStyles} from './galleryStyles'

/**
 * The label serves as React key and as accessibility label, so each must differ. The icon name
 * also picks the first focus: the entry with 'pause' gets it.
 */
const buttons = [
  ['Anterior', 'play-skip-back'],
  ['Pausar', 'pause'],
  ['Siguiente', 'play-skip-forward'],
]
/**
 * Drawn once as the module loads, so the address stays the same string across renders. It serves
 * as the backdrop and as the playback address.
 */
const picture = drawCover(3, 1280, 720)

export function PlayerSection() {
  // With a remote the shell stays mounted while the controls are hidden and learns of it through
  // `controlsVisible`; without one it is unmounted.
  const tvPlayerMode = useTvRemote()
  const [isPlaying, setIsPlaying] = useState(false)
  const preferredFocusRef = useRef<View>(null)
  // The address is empty while the frame is closed, so each opening reaches the hook as a change
  // from no playback to some.
  const chrome = usePlayerControlsChrome({
    playbackUrl: isPlaying ? picture : '',
    preferredFocusRef,
    tvPlayerMode,
    autoHideMs: 4000,
  })

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Reproductor</Text>
      <TvButton
        onPress={() => setIsPlaying(!isPlaying)}
        style={[galleryStyles.tile, {alignSelf: 'flex-start'}]}
      >
        <Text style={galleryStyles.tileText}>{isPlaying ? 'Cerrar' : 'Reproducir'}</Text>
      </TvButton>
      {isPlaying && (
        <PlayerControlsChromeContext value={chrome.context}>
          <View style={styles.frame}>
            <HeroArtFill uri={picture} />
            <TvPlayerDpadCatcher
              active
              controlsVisible={chrome.showControls}
              onActivate={chrome.revealControls}
              preferredFocusRef={preferredFocusRef}
            />
            {(tvPlayerMode || chrome.showControls) && (
              <TvPlayerControlsShell
                tvPlayerMode={tvPlayerMode}
                controlsVisible={chrome.showControls}
                fadeOpacity={chrome.fadeOpacity}
                style={styles.controls}
              >
                {buttons.map(([label, icon]) => (
                  <PlayerControlTvBtn
                    key={label}
                    accessibilityLabel={label}
                    hasTVPreferredFocus={icon === 'pause'}
                    style={styles.button}
                  >
                    <Icon name={icon} size={26} />
                  </PlayerControlTvBtn>
                ))}
                <PlayerControlTvBtn compact disabled accessibilityLabel="Grabar" style={styles.button}>
                  <Icon name="radio-button-on" size={26} />
                </PlayerControlTvBtn>
              </TvPlayerControlsShell>
            )}
          </View>
        </PlayerControlsChromeContext>
      )}
    </View>
  )
}

/**
 * The controls are placed absolutely against the frame, 24 above its lower edge. The frame clips
 * the picture to its rounded corners.
 */
const styles = StyleSheet.create({
  frame: {width: '100%', maxWidth: 900, aspectRatio: 16 / 9, overflow: 'hidden', borderRadius: 18},
  controls: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 24,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 16,
  },
  button: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 30,
    backgroundColor: 'rgba(2, 6, 15, 0.6)',
  },
})
