/*
 * Holds the developer console's colours and the style sheets built from them. The frame styles
 * start from the shared ones, and a name defined again here replaces the shared style whole,
 * without merging its properties; that is why the breadcrumb row spreads the shared one itself
 * before it changes the basis. The narrow variant starts from the result and replaces only the
 * chevron. All of it is computed once on loading, so the order of the constants matters.
 */
import {StyleSheet, type TextStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import type {ConsoleFrameStyles} from '../ui/console/consoleFrameStyles'
import {consoleFrameStyles} from '../ui/console/consoleFrameStyles'
import {surfaceRaised} from '../ui/surfaces'
import {space} from '../ui/tokens'

/**
 * The ink colours serve the dark sidebar, canvas and paper the light area beside it. Some tints
 * stand directly in the sheets below, such as the active item's border and the banners, so a new
 * accent here doesn't reach them.
 */
export const developerTheme = {
  ink: '#0b1220',
  inkSoft: '#152033',
  inkLine: '#243044',
  inkMuted: '#8b98ab',
  inkText: '#e8eef7',
  canvas: '#eef2f7',
  paper: '#ffffff',
  paperLine: '#d7dee8',
  text: '#0f172a',
  textMuted: '#64748b',
  accent: '#0f766e',
  accentSoft: '#ccfbf1',
  accentInk: '#115e59',
  danger: '#b91c1c',
  warn: '#b45309',
}

/**
 * Short names for the sheets below. The danger colour is not among them, as no style here uses it;
 * pages read it from the theme.
 */
const {ink, inkSoft, inkLine, inkMuted, inkText, canvas, paper, paperLine} = developerTheme
const {text, textMuted, accent, accentSoft, accentInk, warn} = developerTheme

/**
 * A ready surface with background and border, to be combined with a style that brings the spacing,
 * as the connection rows do with compactCard.
 */
export const developerSurfaceSoft = surfaceRaised({
  backgroundColor: paper,
  borderColor: paperLine,
  borderRadius: 10,
  intensity: 'soft',
})

/**
 * Keeps a click on a label from selecting its text in a browser; elsewhere it adds nothing. It is
 * spread into label styles further down, so it has to stay above them: a constant read before its
 * line throws.
 */
export const webNoSelect: TextStyle = isBrowser ? {userSelect: 'none'} : {}

/** The console's own colours over the frame that it shares with the company panel. */
export const developerFrameStyles: ConsoleFrameStyles = {
  ...consoleFrameStyles,
  ...StyleSheet.create({
    shellRoot: {width: '100%', backgroundColor: ink},
    adminSidebar: {
      flexShrink: 0,
      height: '100%',
      borderRightWidth: 1,
      borderRightColor: inkLine,
      backgroundColor: ink,
    },
    adminMainColumn: {flex: 1, minWidth: 0, minHeight: 0, backgroundColor: canvas},
    adminScrollContent: {
      flexGrow: 1,
      width: '100%',
      maxWidth: 1200,
      alignSelf: 'center',
      padding: 16,
      paddingBottom: 48,
    },
    sidebarHeader: {padding: 16, borderBottomWidth: 1, borderBottomColor: inkLine},
    sidebarNavItem: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 10,
      borderLeftWidth: 3,
      borderLeftColor: 'transparent',
    },
    sidebarNavItemActive: {borderLeftColor: '#2dd4bf', backgroundColor: inkSoft},
    sidebarNavIcon: {width: 22, color: inkMuted, fontSize: 15, textAlign: 'center'},
    sidebarNavIconActive: {color: '#5eead4'},
    sidebarNavLabel: {flex: 1, color: '#c5d0e0', fontSize: 14, fontWeight: '600', ...webNoSelect},
    sidebarNavLabelActive: {color: '#f8fafc'},
    sidebarChevron: {color: inkMuted, fontSize: 16},
    sidebarChevronActive: {color: '#5eead4'},
    adminTopBar: {
      zIndex: 50,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderBottomWidth: 1,
      borderBottomColor: paperLine,
      backgroundColor: paper,
    },
    // A phone has room for the longest one beside the actions.
    adminBreadcrumbRow: {...consoleFrameStyles.adminBreadcrumbRow, flexBasis: 120},
    adminBreadcrumb: {flexShrink: 1, color: textMuted, fontSize: 13},
    adminBreadcrumbSep: {color: '#94a3b8', fontSize: 13},
    adminBreadcrumbCurrent: {flexShrink: 1, color: text, fontSize: 13, fontWeight: '700'},
    menuButtonIcon: {color: text},
  }),
}

/** A narrow menu has room for its labels alone. */
export const narrowFrameStyles: ConsoleFrameStyles = {
  ...developerFrameStyles,
  sidebarChevron: {display: 'none'},
}

/**
 * Styles that the console's pages share. Several are halves, to be combined in a style array:
 * formFeedbackBanner gives the shape and a border width, while the error or success style adds the
 * border colour and background. The two cards bring only spacing and need a surface for their
 * looks. lineWarn has the size and line height of lineMuted, so warnings and plain lines keep the
 * same rhythm when stacked.
 */
export const styles = StyleSheet.create({
  sidebarTitleRow: {flexDirection: 'row', alignItems: 'baseline'},
  sidebarTitleQuennor: {color: inkText, fontSize: 18, fontWeight: '800'},
  sidebarTitleTv: {color: accentSoft, fontSize: 18, fontWeight: '800'},
  sidebarTag: {
    marginTop: 4,
    color: inkMuted,
    fontSize: 10,
    fontWeight: '700',
    letterSpacing: 1.2,
    textTransform: 'uppercase',
  },
  groupHeading: {
    color: accent,
    fontSize: 11,
    fontWeight: '800',
    letterSpacing: 0.8,
    textTransform: 'uppercase',
  },
  hintMuted: {color: textMuted, fontSize: 13, lineHeight: 19},
  quickLinkBtn: {
    alignSelf: 'flex-start',
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: space.md,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#99f6e4',
    backgroundColor: accentSoft,
  },
  quickLinkText: {color: accentInk, fontSize: 13, fontWeight: '700', ...webNoSelect},
  compactCard: {gap: 10, padding: space.md},
  toolbarRow: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10},
  emptyText: {paddingVertical: 16, color: textMuted, fontSize: 14, fontStyle: 'italic'},
  itemCard: {gap: 14, marginTop: 14, padding: 16},
  itemActions: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  clientName: {color: text, fontSize: 16, fontWeight: '700'},
  lineMuted: {color: textMuted, fontSize: 13, lineHeight: 19},
  lineWarn: {color: warn, fontSize: 13, lineHeight: 19, fontWeight: '600'},
  clientNote: {color: '#475569', fontSize: 13, lineHeight: 19},
  statsTitle: {color: text, fontSize: 15, fontWeight: '700'},
  statsLine: {color: '#475569', fontSize: 13, lineHeight: 20},
  formFeedbackBanner: {gap: 4, marginBottom: 16, padding: 14, borderRadius: 8, borderWidth: 1},
  formFeedbackError: {borderColor: '#fecaca', backgroundColor: '#fef2f2'},
  formFeedbackSuccess: {borderColor: '#a7f3d0', backgroundColor: '#ecfdf5'},
  formFeedbackTitle: {color: text, fontSize: 15, fontWeight: '700'},
  formFeedbackText: {color: '#334155', fontSize: 14, lineHeight: 20},
})
