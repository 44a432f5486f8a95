import {type ImageStyle, StyleSheet, type TextStyle, type ViewStyle} from 'react-native'
import type {ThemedSheet} from '../theme/buildThemedHomeStyles'

const hairline = StyleSheet.hairlineWidth
const fill: ViewStyle = {flex: 1, minWidth: 0, minHeight: 0}
const row: ViewStyle = {flexDirection: 'row', alignItems: 'center'}
const centred: ViewStyle = {alignItems: 'center', justifyContent: 'center'}
const cover: ViewStyle = {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0}

/**
 * No screen reads these: `controlsRowTv`, `controlsRowTvInner`, `homeSidebarHeader`, `homeSidebarLogo`,
 * `movieCinemaBody`, `movieStreamPaneScreen`, `playerControls`, `primeHomeContent` and what begins with
 * `moduleLoading`, `movieStreamVideoStage`, `primeHeroBtnMain`, `primeHeroImage`, `primeHeroTitle`,
 * `primeHeroSubtitle`, `stream` or `video`.
 */
const views = {
  container: {flex: 1, width: '100%', backgroundColor: '#000000', overflow: 'hidden'},
  mainFill: {...fill, width: '100%'},
  homeShellRow: {...fill, width: '100%', flexDirection: 'row'},
  homeShellColumn: {...fill, width: '100%', flexDirection: 'column'},
  mainFillWithSidebar: {flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0, width: 'auto'},

  homeSidebar: {
    width: '28%',
    minWidth: '18%',
    maxWidth: '34%',
    height: '100%',
    paddingVertical: 16,
    zIndex: 5,
    borderRightWidth: hairline,
    borderRightColor: 'rgba(255,255,255,0.08)',
  },
  homeSidebarHeader: {...row, gap: 12, marginBottom: 20},
  homeSidebarFooter: {
    marginTop: 'auto',
    paddingTop: 12,
    borderTopWidth: hairline,
    borderTopColor: 'rgba(255,255,255,0.14)',
  },
  // Room for the focus ring, which a scrolling list would cut off.
  homeSidebarNav: {flexGrow: 1, flexShrink: 1, margin: -3},
  homeSidebarNavContent: {gap: 6, padding: 3, paddingBottom: 12},
  homeSidebarItem: {...row, width: '100%', borderRadius: 12, paddingHorizontal: 14, borderWidth: hairline},
  homeSidebarItemActive: {borderWidth: hairline},

  movieScreenRow: {...fill, width: '100%', flexDirection: 'row'},
  movieScreenColumn: {...fill, width: '100%', flexDirection: 'column'},
  movieMainStage: {...fill, width: '100%'},
  movieCinemaOverlay: {...cover, zIndex: 200, backgroundColor: '#000000'},
  movieCinemaBody: {...fill, width: '100%'},

  movieStreamPaneRoot: {...fill, width: '100%'},
  movieStreamPaneRootCinema: {...fill, width: '100%', height: '100%', backgroundColor: '#000000'},
  movieStreamPaneScreen: {width: '100%', minHeight: 220, overflow: 'hidden', backgroundColor: '#000000'},
  movieStreamPaneScreenCinema: {...fill, width: '100%', borderRadius: 0},
  movieStreamVideoStage: {width: '100%', minHeight: 220, overflow: 'hidden'},
  movieStreamVideoStageCinema: {...fill, width: '100%', height: '100%'},
  playerScreen: {width: '100%', overflow: 'hidden', backgroundColor: '#000000'},
  playerScreenCinema: {...fill, width: '100%', height: '100%'},
  streamColumn: {width: '100%', minWidth: 0},
  streamColumnPlayback: {...fill, width: '100%'},
  videoStage: {width: '100%', minHeight: 140, overflow: 'hidden', backgroundColor: '#000000'},
  videoEl: {width: '100%', height: '100%'},
  videoElFill: {...cover, width: '100%', height: '100%'},
  ccOverlay: {...centred, position: 'absolute', right: 24, bottom: '14%', left: 24, pointerEvents: 'none'},
  playerControlsOverlay: {width: '100%'},
  progressTrack: {height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255,255,255,0.22)'},
  progressFill: {height: '100%', borderRadius: 2},
  controlsRow: {...row, justifyContent: 'space-between', gap: 10},

  mainAreaRow: {...fill, width: '100%', flexDirection: 'row'},
  playerPlaceholder: {minWidth: 0, minHeight: 0},
  playerAllowOutside: {overflow: 'visible'},
  streamStatusOverlay: {...cover, ...centred, zIndex: 4},
  streamStatusSpinner: {marginBottom: 10},
  playerNowPlayingBarOverlay: {marginBottom: 10},
  playerControls: {width: '100%', paddingHorizontal: 14, paddingVertical: 10, gap: 8},
  controlsRowTv: {paddingHorizontal: 24, paddingVertical: 12},
  controlsRowTvInner: {...row, justifyContent: 'center', gap: 14},
  leftControls: {...row, gap: 8},
  rightControls: {...row, gap: 8, marginLeft: 'auto'},
  controlButton: {...centred, minWidth: 44, minHeight: 44, borderRadius: 10, paddingHorizontal: 10},

  primeHomeScroll: {flex: 1, width: '100%'},
  primeHomeContent: {flexGrow: 1, paddingBottom: 48},
  primeHero: {width: '100%', minHeight: 280, overflow: 'hidden', marginBottom: 28},
  primeHeroBrandPill: {alignSelf: 'flex-start', borderRadius: 999, paddingHorizontal: 12, paddingVertical: 5},
  primeHeroBtnMain: {
    ...row,
    justifyContent: 'center',
    alignSelf: 'flex-start',
    gap: 8,
    minHeight: 48,
    borderRadius: 12,
    paddingHorizontal: 22,
  },
  primeHeroMetaBadge: {
    borderRadius: 6,
    paddingHorizontal: 8,
    paddingVertical: 3,
    backgroundColor: 'rgba(255,255,255,0.14)',
  },
  moduleLoadingRow: {...row, justifyContent: 'center', gap: 10, paddingVertical: 18},
  primeFooter: {alignItems: 'center', gap: 10, paddingVertical: 28, paddingHorizontal: 20},
  primeFooterLinks: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 18},

  primeRowBlock: {width: '100%', marginBottom: 36},
  primeRowHeader: {...row, justifyContent: 'space-between', gap: 12, marginBottom: 12},
  primeRowMoreBtn: {
    ...row,
    gap: 4,
    borderRadius: 999,
    paddingHorizontal: 12,
    paddingVertical: 6,
  },
  primeRailContent: {gap: 10, paddingRight: 24},

  primePosterDravoBadge: {
    ...centred,
    position: 'absolute',
    top: 8,
    left: 8,
    width: 18,
    height: 18,
    borderRadius: 5,
    zIndex: 2,
  },
  primePosterDravoBadgeInner: {width: 6, height: 6, borderRadius: 2},
  primePosterTopTag: {
    position: 'absolute',
    top: 8,
    right: 8,
    borderRadius: 6,
    paddingHorizontal: 7,
    paddingVertical: 3,
    backgroundColor: 'rgba(0,0,0,0.72)',
    zIndex: 2,
  },

  channelsSearchRow: {...row, gap: 8, minHeight: 44, borderRadius: 12, borderWidth: 1, paddingHorizontal: 12},

  channelsPanel: {height: '100%', overflow: 'hidden', padding: 12},
  channelsTabsRow: {...row, gap: 18, marginBottom: 8},
  channelsListWrap: {flex: 1, minHeight: 0, borderTopWidth: hairline},
  channelRow: {
    ...row,
    gap: 10,
    minHeight: 44,
    borderRadius: 8,
    paddingHorizontal: 8,
    borderBottomWidth: hairline,
  },
  channelRowSelected: {borderRadius: 8},

  homeLogoWrap: {...centred},
} satisfies Record<string, ViewStyle>

const bold = {fontWeight: '700'} as const

const texts = {
  homeSidebarBrand: {flexShrink: 1, fontSize: 24, fontWeight: '800', color: '#FFFFFF'},
  homeSidebarSubtitle: {fontSize: 12, lineHeight: 16, marginTop: 4},
  homeSidebarItemLabel: {flexShrink: 1, fontSize: 15, fontWeight: '600'},
  homeSidebarItemLabelActive: bold,
  movieSideNavHint: {fontSize: 12, fontStyle: 'italic', color: 'rgba(234,242,255,0.62)'},
  ccOverlayText: {
    fontSize: 18,
    lineHeight: 25,
    textAlign: 'center',
    color: '#FFFFFF',
    backgroundColor: 'rgba(0,0,0,0.66)',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 6,
  },
  playerNowPlayingTitle: {fontSize: 16, fontWeight: '700', color: '#FFFFFF'},
  playerEpgLine: {fontSize: 13, color: 'rgba(255,255,255,0.72)', marginTop: 2},
  controlText: {fontSize: 13, fontWeight: '600', color: '#FFFFFF'},
  playerTitle: {fontSize: 20, fontWeight: '700', color: '#FFFFFF'},
  playerSubtitle: {fontSize: 13, color: 'rgba(255,255,255,0.72)'},
  primeHeroBrandPillText: {fontSize: 11, fontWeight: '800', letterSpacing: 0.8},
  primeHeroTitle: {fontSize: 28, fontWeight: '800', letterSpacing: -0.4, color: '#FFFFFF'},
  primeHeroSubtitle: {fontSize: 15, color: 'rgba(255,255,255,0.78)'},
  primeHeroBtnMainText: {fontSize: 15, fontWeight: '700', color: '#FFFFFF'},
  primeHeroMetaBadgeText: {fontSize: 11, fontWeight: '700', color: 'rgba(255,255,255,0.9)'},
  moduleLoadingText: {fontSize: 13, color: 'rgba(234,242,255,0.72)'},
  primeFooterLink: {fontSize: 12},
  primeRowTitle: {fontSize: 18, fontWeight: '700', letterSpacing: -0.2},
  primeRowMoreText: {fontSize: 12, fontWeight: '600'},
  primePosterText: {fontSize: 12, fontWeight: '600', color: '#FFFFFF'},
  primePosterTopTagText: {fontSize: 11, fontWeight: '800', color: '#FFFFFF'},
  channelsSearchInput: {flex: 1, minWidth: 0, minHeight: 42, fontSize: 15},
  channelsTitle: {fontSize: 16, fontWeight: '700', marginBottom: 10},
  channelsTab: {fontSize: 13, fontWeight: '600', paddingVertical: 8},
  channelsTabActive: {borderBottomWidth: 2},
  channelsEmptyHint: {fontSize: 13, textAlign: 'center', paddingVertical: 24},
  channelNumber: {minWidth: 30, fontSize: 12, fontVariant: ['tabular-nums']},
  channelName: {fontSize: 14},
} satisfies Record<string, TextStyle>

const images = {
  homeSidebarLogo: {width: 44, height: 44, borderRadius: 10},
  primeHeroImage: {position: 'absolute', width: '100%', height: '100%'},
  homeLogo: {width: 68, height: 68},
} satisfies Record<string, ImageStyle>

type HomeStyleSheet = Record<keyof typeof views, ViewStyle> &
  Record<keyof typeof texts, TextStyle> &
  Record<keyof typeof images, ImageStyle>

/** What the home's screens receive: the sheet in the company's colours and the window's sizes. */
export type HomeStyles = ThemedSheet<HomeStyleSheet>

export const homeStyles: HomeStyleSheet = StyleSheet.create({...views, ...texts, ...images})
