/*
 * Covers the shell with a black layer for the title that plays. Once there is a playbackUrl, the
 * layer holds the stream pane; until then it holds a panel that either says it is preparing or
 * shows channelError. Both ways out, the pane's close and the panel's button, call the same
 * onClear.
 */
import {StyleSheet, Text, View} from 'react-native'
import {MovieStreamPane} from '../player/MovieStreamPane'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useShell} from '../ui/shellContext'
import {TvButton} from '../ui/TvButton'
import type {TitleModuleProps} from './titleModule.types'

type TitleCinemaViewProps = TitleModuleProps & {
  title: CatalogChannel
  /** Leads from an episode to its list. */
  onEpisodes?: () => void
  /**
   * Must lead the parent to drop the title, since this view has no state with which to hide
   * itself.
   */
  onClear: () => void
}

/** The playing film or episode from edge to edge. */
export function TitleCinemaView({title, onEpisodes, onClear, ...props}: TitleCinemaViewProps) {
  // The layer takes its size from the shell and not from its parent. Each side is at least 1, so a
  // shell measured as 0 by 0 still gives a layer of 1 by 1.
  const shell = useShell()
  return (
    <View
      style={[
        props.styles?.movieCinemaOverlay,
        styles.layer,
        {width: Math.max(1, shell.width), height: Math.max(1, shell.height)},
      ]}
    >
      {props.playbackUrl ? (
        <MovieStreamPane
          {...props}
          selectedTitle={title.name ?? ''}
          onClose={onClear}
          onToggleChannelList={onEpisodes}
        />
      ) : (
        <WaitingPanel error={props.channelError} onBack={onClear} />
      )}
    </View>
  )
}

/**
 * An empty error means that the address is still awaited. The button is there in both cases and
 * asks for the focus, so a remote can leave without waiting.
 */
function WaitingPanel({error, onBack}: {error: string; onBack: () => void}) {
  const {metrics} = useShell()
  return (
    <View style={styles.panel}>
      <Text role="heading" style={[styles.heading, {fontSize: metrics.fontTitle}]}>
        {error ? 'No se pudo abrir el stream' : 'Preparando reproducción…'}
      </Text>
      {!!error && <Text style={[styles.error, {fontSize: metrics.fontBody}]}>{error}</Text>}
      <TvButton accessibilityLabel="Volver" hasTVPreferredFocus onPress={onBack} style={styles.button}>
        <Text style={[styles.buttonText, {fontSize: metrics.fontBody}]}>Volver</Text>
      </TvButton>
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {position: 'absolute', top: 0, left: 0, zIndex: 200, backgroundColor: '#000000'},
  panel: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 24},
  heading: {color: '#f8fafc', fontWeight: '800', textAlign: 'center'},
  error: {maxWidth: 520, color: 'rgba(226, 232, 240, 0.78)', textAlign: 'center'},
  button: {
    minHeight: 46,
    minWidth: 132,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.12)',
  },
  buttonText: {color: '#f8fafc', fontWeight: '700'},
})
