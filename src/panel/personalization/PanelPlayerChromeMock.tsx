/*
 * Draws a still picture of the player, with a video stage on top and a list of sample channels
 * below, so that colour choices can be seen. Theme values are resolved into one colour set at the
 * top, and that set is handed down to the stage and the rows. Layout and sizes live in the
 * stylesheet, while colours are applied inline because they change with the form. Nothing here can
 * be pressed or holds state.
 */
import {StyleSheet, Text, View} from 'react-native'
import {type ResolvedPlayerUi, resolvePlayerUi} from '../../theme/playerUi'
import {Icon} from '../../ui/Icon'
import type {ThemeForm} from '../look/themeForm'

/**
 * Sample data with one active entry, so both card styles appear together. The numbers serve as
 * React keys and must differ, and the heading's '3 canales' is fixed text that has to follow a
 * change in length.
 */
const channels = [
  {number: '103', name: '108 - HBO2', isActive: true},
  {number: '104', name: '109 - HBO Family', isActive: false},
  {number: '105', name: '110 - HBO Signature', isActive: false},
]

/**
 * Names the parts of the theme the drawing depends on, so a caller can pass the whole form or just
 * these six.
 */
type Look = Pick<
  ThemeForm,
  'playerUi' | 'playerColor' | 'primaryColor' | 'channelsPanelColor' | 'secondaryColor' | 'textColor'
>

/** The player as a drawing: its colours show without a stream. */
export function PanelPlayerChromeMock({themeForm, compact = false}: {themeForm: Look; compact?: boolean}) {
  // The drawing adds no fallback colours of its own, so an empty field depends on resolvePlayerUi
  // for its colour.
  const colors = resolvePlayerUi(themeForm)
  // compact shortens just the stage, from 168 to 120 points; the list's own styles do not change.
  return (
    <View style={[styles.mock, {backgroundColor: colors.stageBg}]}>
      <Stage colors={colors} height={compact ? 120 : 168} />
      <View style={[styles.list, {backgroundColor: colors.channelListBg}]}>
        <View style={styles.listHead}>
          <View style={styles.grow}>
            <Text style={[styles.listTitle, {color: colors.channelListTitle}]}>Canales en vivo</Text>
            <Text style={[styles.small, {color: colors.channelListMeta}]}>3 canales</Text>
          </View>
          <View
            style={[styles.live, {backgroundColor: colors.liveBadgeBg, borderColor: colors.liveBadgeBorder}]}
          >
            <View style={[styles.dot, {backgroundColor: colors.liveBadgeDot}]} />
            <Text style={[styles.badge, {color: colors.liveBadgeText}]}>EN VIVO</Text>
          </View>
        </View>
        {channels.map(channel => (
          <ChannelRow key={channel.number} {...channel} colors={colors} />
        ))}
      </View>
    </View>
  )
}

/**
 * The back button and the dock of controls are taken out of the flow, which leaves the caption as
 * the one child the stage centres.
 */
function Stage({colors, height}: {colors: ResolvedPlayerUi; height: number}) {
  const group = {backgroundColor: colors.transportGroupBg, borderColor: colors.transportGroupBorder}
  const side = {backgroundColor: colors.controlButtonBg, borderColor: colors.controlButtonBorder}
  return (
    <View style={[styles.stage, {height, backgroundColor: colors.stageBg}]}>
      <View
        style={[styles.back, {backgroundColor: colors.backButtonBg, borderColor: colors.chromeButtonBorder}]}
      >
        <Icon name="chevron-back" size={14} color={colors.backButtonText} />
        <Text style={[styles.small, {color: colors.backButtonText}]}>Volver</Text>
      </View>
      <Text style={[styles.small, {color: colors.chromeSubtitle, textAlign: 'center'}]}>
        Vista previa · sin reproducción
      </Text>
      <View style={styles.dock}>
        <View style={[styles.track, {backgroundColor: colors.progressTrack}]}>
          <View style={[styles.fill, {backgroundColor: colors.progressFill}]} />
          <View
            style={[
              styles.knob,
              {backgroundColor: colors.progressKnob, borderColor: colors.chromeButtonBorder},
            ]}
          />
        </View>
        <View style={styles.controls}>
          <View style={[styles.transport, group]}>
            <Icon name="play-skip-back" size={14} color={colors.transportIcon} />
            <View style={[styles.play, {backgroundColor: colors.playButtonBg}]}>
              <Icon name="play" size={14} color={colors.playButtonIcon} />
            </View>
            <Icon name="play-skip-forward" size={14} color={colors.transportIcon} />
          </View>
          <View style={[styles.side, side]}>
            <Icon name="expand" size={14} color={colors.controlButtonIcon} />
          </View>
        </View>
      </View>
    </View>
  )
}

/**
 * Derived from the sample array, so a key added there reaches the row's props without a second
 * declaration.
 */
type ChannelRowProps = (typeof channels)[number] & {colors: ResolvedPlayerUi}

function ChannelRow({number, name, isActive, colors}: ChannelRowProps) {
  // The active row changes background and border colour together, with the same border width in
  // either state, so rows keep their size.
  const card = isActive
    ? {backgroundColor: colors.channelCardBgActive, borderColor: colors.channelCardBorderActive}
    : {backgroundColor: colors.channelCardBg, borderColor: colors.channelCardBorder}
  // accent tints the number and the TV icon, nameColor the name. They agree for an active row such
  // as 103; for 104 the accent takes the list's meta colour while the name takes channelName.
  const accent = isActive ? colors.channelNameActive : colors.channelListMeta
  const nameColor = isActive ? colors.channelNameActive : colors.channelName
  const logo = {backgroundColor: colors.channelLogoBg, borderColor: colors.channelLogoBorder}
  return (
    <View style={[styles.row, card]}>
      <View style={[styles.number, {backgroundColor: colors.channelNumberBg}]}>
        <Text style={[styles.badge, {color: accent}]}>{number}</Text>
      </View>
      <View style={[styles.logo, logo]}>
        <Icon name="tv-outline" size={16} color={accent} />
      </View>
      <View style={styles.grow}>
        <Text
          numberOfLines={1}
          style={{color: nameColor, fontSize: 13, fontWeight: isActive ? '700' : '500'}}
        >
          {name}
        </Text>
        <Text style={[styles.small, {color: colors.channelListMeta}]}>Canales</Text>
      </View>
      {isActive ? (
        <Text style={[styles.now, {backgroundColor: colors.nowBadgeBg, color: colors.nowBadgeText}]}>
          ● AHORA
        </Text>
      ) : (
        <Icon name="chevron-forward" size={16} color={colors.channelListMeta} />
      )}
    </View>
  )
}

/**
 * The knob is placed by arithmetic: a 12-point circle on a 5-point track needs top (5 - 12) / 2 =
 * -3.5, and marginLeft -6 puts its centre on the fill's end. Its left and the fill's width must
 * stay the same 42%. minWidth 0 in grow lets long names shrink and be cut instead of pushing the
 * badge out, and overflow hidden in now lets iOS round the text's corners.
 */
const styles = StyleSheet.create({
  mock: {width: '100%', minHeight: 360},
  stage: {width: '100%', justifyContent: 'center', paddingBottom: 28},
  back: {
    position: 'absolute',
    top: 10,
    left: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 999,
    borderWidth: 1,
  },
  small: {fontSize: 11},
  dock: {position: 'absolute', right: 10, bottom: 8, left: 10, gap: 8},
  track: {height: 5, borderRadius: 999},
  fill: {width: '42%', height: 5, borderRadius: 999},
  knob: {
    position: 'absolute',
    top: -3.5,
    left: '42%',
    width: 12,
    height: 12,
    marginLeft: -6,
    borderRadius: 6,
    borderWidth: 1,
  },
  controls: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  transport: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 8,
    borderWidth: 1,
  },
  play: {width: 24, height: 24, alignItems: 'center', justifyContent: 'center', borderRadius: 6},
  side: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    borderWidth: 1,
  },
  list: {flex: 1, gap: 8, padding: 12},
  listHead: {flexDirection: 'row', alignItems: 'center', gap: 8},
  listTitle: {fontSize: 14, fontWeight: '700'},
  grow: {flex: 1, minWidth: 0},
  live: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 999,
    borderWidth: 1,
  },
  dot: {width: 6, height: 6, borderRadius: 3},
  badge: {fontSize: 11, fontWeight: '700'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10, padding: 8, borderRadius: 10, borderWidth: 1},
  number: {minWidth: 34, alignItems: 'center', paddingHorizontal: 6, paddingVertical: 4, borderRadius: 6},
  logo: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
  },
  now: {
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 999,
    fontSize: 10,
    fontWeight: '700',
  },
})
