import {Pressable, StyleSheet, Text, View} from 'react-native'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {StreamPreviewSurface} from '../playback/StreamPreviewSurface'
import {gradientStyle} from '../ui/gradientStyle'
import {Icon} from '../ui/Icon'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {LiveChannelHeroCarousel} from './LiveChannelHeroCarousel'
import type {LiveGridScrollHeader} from './LiveGridScrollHeaderContext'
import {PreviewHeroBtn} from './PreviewHeroBtn'

/** The channel that is previewed; a press anywhere plays it. */
export function LiveHeroPanel({header, isPhoneLike}: {header: LiveGridScrollHeader; isPhoneLike: boolean}) {
  const {heroChannel, heroChannelArt, previewMuted, showPreviewVideo} = header
  const shell = useShell()
  const tvRemote = useTvRemote()
  const name = heroChannel?.name?.trim() || 'Canal'
  const muteSize = isPhoneLike ? 56 : 64
  const slide = heroChannel && {
    key: channelStreamKey(heroChannel) || name,
    name,
    imageUrl: heroChannelArt,
    subtitle: heroChannel.groupTitle?.trim() ?? '',
  }

  return (
    <>
      <LiveChannelHeroCarousel slide={slide} accent={header.primaryAccent} />
      {showPreviewVideo && (
        <View style={styles.fill} pointerEvents="none" aria-hidden>
          <StreamPreviewSurface previewPlayer={header.previewPlayer} showNativeVideo />
        </View>
      )}
      {heroChannel && isPhoneLike && !tvRemote && (
        <Pressable
          role="button"
          aria-label="Ver canal en pantalla completa"
          onPress={header.onStartLivePlayback}
          style={styles.fill}
        />
      )}
      <View style={[styles.fill, styles.shade]} />
      <View style={styles.caption}>
        <Text numberOfLines={1} style={[styles.name, {fontSize: fitTv(isPhoneLike ? 20 : 26, shell)}]}>
          {`${header.heroChannelNumber}. ${name}`}
        </Text>
        {showPreviewVideo && (
          <PreviewHeroBtn
            accessibilityLabel={previewMuted ? 'Activar audio' : 'Silenciar vista previa'}
            onPress={() => header.setPreviewMuted(!previewMuted)}
            style={[styles.mute, {width: muteSize, height: muteSize}]}
          >
            <Icon name={previewMuted ? 'volume-mute' : 'volume-high'} size={24} />
          </PreviewHeroBtn>
        )}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  fill: {position: 'absolute', inset: 0},
  shade: {
    pointerEvents: 'none',
    ...gradientStyle(
      'linear-gradient(to bottom, rgba(0,0,0,0) 55%, rgba(0,0,0,0.35) 78%, rgba(0,0,0,0.72) 100%)',
    ),
  },
  caption: {
    position: 'absolute',
    right: 16,
    bottom: 14,
    left: 16,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: 12,
    pointerEvents: 'box-none',
  },
  name: {
    flexShrink: 1,
    color: '#FFFFFF',
    fontWeight: '800',
    textShadowColor: 'rgba(0, 0, 0, 0.75)',
    textShadowOffset: {width: 0, height: 1},
    textShadowRadius: 6,
    pointerEvents: 'none',
  },
  mute: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.28)',
    backgroundColor: 'rgba(2, 6, 15, 0.62)',
  },
})
