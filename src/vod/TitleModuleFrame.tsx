/*
 * Stacks the layers of a section: the rails at the bottom, then the genre grid, the details page
 * and the player. Which layers exist follows from the props alone: selected brings the player,
 * grid and details are ready-made nodes or empty. The rails stay mounted under KeptView while
 * something plays, whereas the details page is taken down and put up again afterwards.
 */
import {type ReactNode, useRef} from 'react'
import {Modal, StyleSheet, View} from 'react-native'
import type {TitleCard} from '../catalog/titleCards'
import type {TitleKind} from '../catalog/titleMetadata'
import type {PlayStatRow} from '../catalog/topTitles'
import {KeptView} from '../platform/KeptView'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {resolveAppBackgroundColor} from '../theme/themeColors'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {useBackStep} from '../ui/useBackStep'
import {useReturningFocus} from '../ui/useReturningFocus'
import {useTouchPause} from '../ui/useTouchPause'
import {TitleBrowser} from './TitleBrowser'
import {TitleCinemaView} from './TitleCinemaView'
import type {TitleModuleProps} from './titleModule.types'
import type {TitlePages} from './useTitlePages'

type TitleModuleFrameProps = TitleModuleProps & {
  kind: TitleKind
  /** What plays. */
  selected: CatalogChannel | null
  /**
   * Taken out of the props before they are spread, so the rails do not get it; only the player
   * does.
   */
  onClear: () => void
  /**
   * Reaches the player through the spread props.
   */
  onEpisodes?: () => void
  stats?: PlayStatRow[]
  /**
   * Only this part of the pages is needed, so the frame works with any type of details.
   */
  pages: Pick<TitlePages<unknown>, 'openGrid' | 'closeDetails' | 'lastPlayed'>
  onOpenCard: (card: TitleCard, among: TitleCard[]) => void
  /** The open genre's page. */
  grid: ReactNode
  /** The open title's page. */
  details: ReactNode
}

/** The section of films and that of series: rails, over them a genre, a title, the player. Back takes the topmost. */
export function TitleModuleFrame({pages, grid, details, onClear, ...props}: TitleModuleFrameProps) {
  const {kind, selected, styles} = props
  const shell = useShell()
  const backgroundColor = resolveAppBackgroundColor(useLook())
  const isPlaying = selected !== null
  // Wider than isPlaying: a grid or details page also rests the hero and counts as cover for the
  // focus, but only playing hides the rails.
  const isCovered = isPlaying || !!grid || !!details
  // Filled by the hero's play control, which gets it through the browser.
  const firstFocus = useRef<View>(null)
  // After a title that the home opened, the remote begins at the first card.
  const rememberFocus = useReturningFocus({isCovered, isActive: useTvRemote(), firstFocus})
  // Behind the player they stay open.
  useBackStep(pages.closeDetails, {isOpen: !!details, takesKey: !isPlaying})
  return (
    <View style={[sheet.fill, shell.isCompact ? styles?.movieScreenColumn : styles?.movieScreenRow]}>
      <View style={[sheet.fill, styles?.movieMainStage, {backgroundColor}]}>
        <KeptView isHidden={isPlaying}>
          <View style={sheet.fill} onFocus={event => rememberFocus(event.target)}>
            <TitleBrowser {...props} {...{isCovered, firstFocus}} onOpenGrid={pages.openGrid} />
          </View>
        </KeptView>
      </View>
      {grid}
      {!!details && !isPlaying && (
        <DetailsPage
          entrance={pages.lastPlayed ? 'none' : kind === 'series' ? 'slide' : 'fade'}
          onClose={pages.closeDetails}
        >
          {details}
        </DetailsPage>
      )}
      {selected && <TitleCinemaView {...props} title={selected} onClear={onClear} />}
    </View>
  )
}

/**
 * After something was played the page returns with no animation, as it was open before; otherwise
 * series slide in and films fade in.
 */
type DetailsPageProps = {entrance: 'none' | 'slide' | 'fade'; onClose: () => void; children: ReactNode}

/**
 * A native modal receives the system's back request itself, hence onRequestClose beside the back
 * step in the frame.
 */
function DetailsPage({entrance, onClose, children}: DetailsPageProps) {
  // While this is true the page ignores touches.
  const isTouchPaused = useTouchPause(true)
  return (
    <Modal visible animationType={entrance} statusBarTranslucent onRequestClose={onClose}>
      <View style={[sheet.details, isTouchPaused && sheet.untouchable]}>{children}</View>
    </Modal>
  )
}

const sheet = StyleSheet.create({
  fill: {flex: 1, width: '100%'},
  details: {flex: 1, backgroundColor: '#050505'},
  untouchable: {pointerEvents: 'none'},
})
