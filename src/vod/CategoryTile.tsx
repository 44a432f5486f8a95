/*
 * Draws one genre as a focusable tile: a picture beneath a shade, with badge, name and count above
 * it. The picture is the tile's own cover, or else the art found for a sample title, and a flat
 * accent colour is left if neither can be shown. Failed loads are remembered in state, and the
 * render that follows picks the next source.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {toLoadableImage} from '../catalog/pickCoverUrl'
import type {GenreTile} from '../catalog/titleCards'
import type {TitleKind} from '../catalog/titleMetadata'
import {useTitleArt} from '../catalog/useTitleArt'
import {CoverImage} from '../platform/CoverImage'
import {hexToRgbaAccent} from '../theme/themeColors'
import type {RailCard} from '../ui/CardRail'
import {gradientStyle} from '../ui/gradientStyle'
import {Icon} from '../ui/Icon'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {TvFocusable} from '../ui/TvFocusable'
import {tileTextZoom} from '../ui/tokens'
import {moduleTexts} from './moduleTexts'

type CategoryTileProps = RailCard & {
  kind: TitleKind
  tile: GenreTile
  apiBase?: string
  onPress: () => void
}

/** A genre, with a picture of one of its titles. */
export function CategoryTile({kind, tile, apiBase, width, height, onFocus, onPress}: CategoryTileProps) {
  const shell = useShell()
  const {label, accent, icon, count} = tile
  // Holds addresses rather than a flag, so a tile that gets another cover still tries that one.
  const [failedCovers, setFailedCovers] = useState<string[]>([])
  const ownCover = failedCovers.includes(tile.coverUrl) ? '' : tile.coverUrl
  // The sample name is passed on only when the tile has no cover of its own or that cover has
  // failed.
  const {poster, backdrop} = useTitleArt(kind, ownCover ? '' : tile.sampleName)
  // If the tile's own cover fails, the next render has an empty ownCover and takes the poster, or
  // the backdrop where there is no poster.
  const cover = ownCover || poster || backdrop
  // Checked again because the art from the hook can fail too; its address is then in the list and
  // the tile goes without a picture.
  const hasCover = cover !== '' && !failedCovers.includes(cover)
  // Without a picture the accent fills the clip at 0.22 in place of the dark ground, and the badge
  // drops from 0.8 to 0.5. The clip is 6 lower than the tile: 114 for a height of 120.
  return (
    <TvFocusable
      variant="grid"
      accessibilityLabel={label}
      activeOpacity={0.88}
      onPress={onPress}
      onFocus={onFocus}
      style={[styles.tile, {width, height}]}
    >
      <View
        style={[
          styles.clip,
          {height: height - 6, borderColor: hexToRgbaAccent(accent, 0.55)},
          !hasCover && {backgroundColor: hexToRgbaAccent(accent, 0.22)},
        ]}
      >
        {hasCover && (
          <CoverImage
            uri={toLoadableImage(cover, apiBase)}
            fit="cover"
            onError={() => setFailedCovers([...failedCovers, cover])}
            style={styles.cover}
          />
        )}
        <View style={styles.shade} />
        <View style={[styles.badge, {backgroundColor: hexToRgbaAccent(accent, hasCover ? 0.8 : 0.5)}]}>
          <Icon name={icon} size={17} color="#FFFFFF" />
        </View>
        <View style={styles.texts}>
          <Text
            numberOfLines={2}
            maxFontSizeMultiplier={tileTextZoom}
            style={[styles.label, {fontSize: fitTv(15, shell)}]}
          >
            {label}
          </Text>
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={tileTextZoom}
            style={[styles.count, {fontSize: fitTv(12, shell)}]}
          >
            {moduleTexts[kind].countInGenre(count)}
          </Text>
        </View>
      </View>
    </TvFocusable>
  )
}

/**
 * Cover, shade, badge and texts are all placed absolutely, so their order in the render stacks
 * them: the shade must follow the cover to darken it and precede the texts.
 */
const styles = StyleSheet.create({
  tile: {borderRadius: 14},
  clip: {width: '100%', overflow: 'hidden', borderWidth: 1.5, borderRadius: 12, backgroundColor: '#0b0f19'},
  cover: {position: 'absolute', inset: 0, width: '100%', height: '100%'},
  shade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: '45%',
    ...gradientStyle('linear-gradient(to top, rgba(2, 6, 15, 0.92) 30%, rgba(2, 6, 15, 0) 100%)'),
  },
  badge: {
    position: 'absolute',
    top: 10,
    left: 10,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
  },
  texts: {position: 'absolute', left: 12, right: 12, bottom: 10, gap: 2},
  label: {color: '#f8fafc', fontWeight: '800'},
  count: {color: 'rgba(226, 232, 240, 0.78)', fontWeight: '600'},
})
