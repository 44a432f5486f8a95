import {useContext} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {useLook} from '../theme/lookContext'
import {isVerticalNavigation, resolveNavigationPlacement} from '../theme/navigationMode'
import {colorWithAlpha, resolveTextColor} from '../theme/themeColors'
import {withHexAlpha} from '../theme/toColor'
import {ChannelSearchControl} from '../ui/ChannelSearchControl'
import {Icon} from '../ui/Icon'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {useRowTrap} from '../ui/useRowTrap'
import {fitHeroHeight} from './fitHeroHeight'
import {type LiveGridScrollHeader, LiveGridScrollHeaderContext} from './LiveGridScrollHeaderContext'
import {LiveHeroPanel} from './LiveHeroPanel'
import {PreviewHeroBtn} from './PreviewHeroBtn'
import {RadioHeroPanel} from './RadioHeroPanel'

/** The hero, and below it what the list is and how to search it. */
export function LiveGridScrollListHeader() {
  const header = useContext(LiveGridScrollHeaderContext)
  const shell = useShell()
  const tvRemote = useTvRemote()
  const rowTrap = useRowTrap()
  if (!header) return null
  const HeroPanel = header.isRadio ? RadioHeroPanel : LiveHeroPanel
  const height = fitHeroHeight(shell, tvRemote)

  return (
    <View style={styles.header}>
      <View {...rowTrap} style={[styles.hero, {height}]}>
        <HeroPanel header={header} isPhoneLike={!shell.isTVLike} />
      </View>
      <ListBar header={header} />
    </View>
  )
}

function ListBar({header}: {header: LiveGridScrollHeader}) {
  const {texts, channelCount, appName, primaryAccent, firstRailFocusHandle} = header
  const shell = useShell()
  const tvRemote = useTvRemote()
  const look = useLook()
  const text = resolveTextColor(look)
  const rowTrap = useRowTrap()
  const resize = (size: number) => fitTv(size, shell)
  const isMobile = shell.tier === 'mobile'
  // Else the buttons move below the heading, and the first channels out of the picture of a phone held sideways.
  const isNarrow = shell.width < 1000 && isVerticalNavigation(resolveNavigationPlacement(look))
  const count = `${channelCount} ${channelCount === 1 ? texts.oneLabel : texts.countLabel}`

  return (
    <View {...rowTrap} style={[styles.bar, {paddingHorizontal: isMobile ? 12 : 20}]}>
      <View style={[styles.heading, isNarrow && styles.narrowHeading]}>
        <View style={[styles.badge, {backgroundColor: colorWithAlpha(primaryAccent, 0.2)}]}>
          <Icon name={texts.icon} size={resize(20)} color={primaryAccent} />
        </View>
        <View style={styles.headingTexts}>
          <Text role="heading" style={[styles.title, {color: text, fontSize: resize(19)}]}>
            {texts.listHeading}
          </Text>
          <Text
            numberOfLines={1}
            style={[styles.subtitle, {color: withHexAlpha(text, '9e'), fontSize: resize(12)}]}
          >
            {appName ? `${count} · ${appName}` : count}
          </Text>
        </View>
        {!isNarrow && (
          <View style={[styles.chip, {borderColor: withHexAlpha(text, '2e')}]}>
            <Text style={[styles.chipText, {color: withHexAlpha(text, 'd9'), fontSize: resize(12)}]}>
              {count}
            </Text>
          </View>
        )}
      </View>
      <View style={[styles.actions, isMobile && styles.spread]}>
        <ChannelSearchControl
          cinemaStyle
          channelSearchQuery={header.channelSearchQuery}
          setChannelSearchQuery={next =>
            header.setChannelSearchQuery(typeof next === 'function' ? next(header.channelSearchQuery) : next)
          }
          onOpenSearchScreen={header.onOpenSearchScreen}
          buttonLabel={texts.search}
          isRadio={header.isRadio}
          nextFocusDown={firstRailFocusHandle}
        />
        <PreviewHeroBtn
          accessibilityLabel="Ver todos los canales"
          onPress={header.onOpenAllChannels}
          hostRef={header.allChannelsButtonRef}
          nextFocusDown={firstRailFocusHandle}
          style={{borderRadius: 999}}
        >
          <View style={[styles.all, {borderColor: withHexAlpha(text, '47')}, tvRemote && styles.tvAll]}>
            <Text style={[styles.allText, {color: text, fontSize: resize(14)}]}>Ver todos →</Text>
          </View>
        </PreviewHeroBtn>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  header: {width: '100%', marginBottom: 14},
  hero: {width: '100%', overflow: 'hidden', backgroundColor: '#05070c'},
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 24,
    rowGap: 12,
    paddingTop: 16,
  },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 320,
    minWidth: 0,
  },
  narrowHeading: {flexBasis: 180},
  badge: {padding: 9, borderRadius: 12},
  headingTexts: {flexShrink: 1, minWidth: 0},
  title: {fontWeight: '800'},
  subtitle: {marginTop: 2},
  chip: {marginLeft: 'auto', paddingHorizontal: 12, paddingVertical: 6, borderRadius: 999, borderWidth: 1},
  chipText: {fontWeight: '700'},
  // Devices take the basis of a row's only flexible child for 0, and the heading would get what is left.
  actions: {
    maxWidth: '100%',
    flexShrink: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
  },
  spread: {flexGrow: 1, justifyContent: 'space-between'},
  all: {
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: 999,
    borderWidth: StyleSheet.hairlineWidth,
  },
  tvAll: {minWidth: 180, minHeight: 56, borderWidth: 2, borderColor: '#3b82f6'},
  allText: {fontWeight: '700'},
})
