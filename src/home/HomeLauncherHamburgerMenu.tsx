/*
 * Draws the menu button and, once it is pressed, a modal whose close button lies exactly where the
 * first one stood. The state place drives it all: open measures the button and stores its
 * position, a stored position mounts OpenMenu, and onClose sets it back to null. OpenMenu works
 * out from that position which corner to hold on to, and holds its panel back for GUARD_MS. A
 * chosen entry first closes the menu and then runs its action.
 */
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Modal, Pressable, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {appAlert} from '../ui/appAlert'
import {scheduleFocusTvHost} from '../ui/focusTvHost'
import {Icon} from '../ui/Icon'
import {useI18n} from '../ui/LanguageProvider'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvButton} from '../ui/TvButton'
import {useBackStep} from '../ui/useBackStep'
import type {HomeMenu} from './homeMenu.types'
import {menuButtonStyle, useGlyphColor} from './menuButton'

type HamburgerMenuProps = {menu: HomeMenu; homeSection: string; side: number}

/** The button's place in the window: the open menu's own button lies over it. */
type Place = {x: number; y: number}

/** A second tap on the opening button must not close the menu at once. */
const GUARD_MS = 320

/** The way to the viewer's own pages, and out. */
export function HomeLauncherHamburgerMenu({menu, homeSection, side}: HamburgerMenuProps) {
  const {t} = useI18n()
  const color = useGlyphColor()
  // collapsable={false} on this view keeps it in the native tree, as a view that was optimised
  // away couldn't be measured.
  const host = useRef<View>(null)
  // Null means closed, so one state holds both the open flag and the coordinates. While it is set
  // the button turns transparent but stays mounted, because follow may have to measure it again.
  const [place, setPlace] = useState<Place | null>(null)
  // The measurement arrives through a callback, so the menu appears only once the position is
  // known.
  const open = () => host.current?.measureInWindow((x, y) => setPlace({x, y}))

  const {width, height} = useShell()
  // An effect event sees the current place without making it a dependency. As a dependency it
  // would loop, since each measurement stores a new object and would set off the next one. A
  // closed menu is left closed.
  const follow = useEffectEvent(() => {
    if (place) open()
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: in a phone that is turned the button stands elsewhere
  useEffect(() => follow(), [width, height])
  return (
    <>
      {/* A focused button lets through what lies beneath it. */}
      <View ref={host} collapsable={false} style={place && styles.hidden}>
        <TvButton accessibilityLabel={t('tv.menu.menuA11y')} onPress={open} style={menuButtonStyle(side)}>
          <Icon name="menu" size={Math.max(16, Math.round(0.58 * side))} color={color} />
        </TvButton>
      </View>
      {place && <OpenMenu {...{menu, homeSection, side, place}} onClose={() => setPlace(null)} />}
    </>
  )
}

type OpenMenuProps = HamburgerMenuProps & {place: Place; onClose: () => void}

function OpenMenu({menu, homeSection, side, place, onClose}: OpenMenuProps) {
  const {t} = useI18n()
  const {scaled, width, height} = useShell()
  const tvRemote = useTvRemote()
  const color = useGlyphColor()
  // One flag does two jobs: until it turns true, close ignores presses and the panel isn't drawn.
  // A quick second tap can therefore neither shut the menu nor hit an entry.
  const [isShown, setIsShown] = useState(false)
  const closeHost = useRef<View>(null)

  useEffect(() => {
    const timer = setTimeout(() => setIsShown(true), GUARD_MS)
    return () => clearTimeout(timer)
  }, [])
  // A getter is passed instead of the view, so that the ref is read when the focus is attempted.
  // The returned value serves as the effect's cleanup.
  useEffect(() => (tvRemote ? scheduleFocusTvHost(() => closeHost.current, [80]) : undefined), [tvRemote])

  const close = () => {
    if (isShown) onClose()
  }
  // Back gets onClose itself and not close, so the guard time doesn't hold it up; the modal's
  // onRequestClose does the same.
  useBackStep(onClose)

  // Builds a press handler that asks for the menu to close before it runs the action. Logging out
  // takes this path too, so the menu is already on its way out when the question comes up.
  const choose = (action: () => void) => () => {
    onClose()
    action()
  }
  // The menu calls onTvLogout from the confirming button alone; cancelling has no handler and
  // changes nothing.
  const askToLogOut = () =>
    appAlert(t('tv.menu.logoutConfirmTitle'), t('tv.menu.logoutConfirmMessage'), [
      {text: t('common.cancel'), style: 'cancel'},
      {text: t('tv.menu.logout'), style: 'destructive', onPress: menu.onTvLogout},
    ])

  const fontSize = scaled(tvRemote ? 17 : 15)
  const isLow = place.y > height / 2
  const isRight = place.x > width / 2
  // Anchors the menu to the window edges nearest the button, so the panel grows towards the
  // middle. In a window 400 wide and 800 high with side 44, a button at x 340, y 740 gives right
  // 400 - 340 - 44 = 16 and bottom 800 - 740 - 44 = 16. The reversed column then keeps the close
  // button at the bottom, over the original, with the panel above it.
  const corner: ViewStyle = {
    ...(isLow ? {bottom: height - place.y - side} : {top: place.y}),
    ...(isRight ? {right: width - place.x - side} : {left: place.x}),
    flexDirection: isLow ? 'column-reverse' : 'column',
    alignItems: isRight ? 'flex-end' : 'flex-start',
  }
  return (
    <Modal
      visible
      transparent
      animationType="fade"
      statusBarTranslucent
      supportedOrientations={['portrait', 'landscape-left', 'landscape-right']}
      onRequestClose={onClose}
    >
      <Pressable
        aria-label={t('tv.menu.closeMenu')}
        focusable={false}
        tabIndex={-1}
        onPress={close}
        style={styles.backdrop}
      />
      <View style={[styles.place, corner]}>
        <TvButton
          hostRef={closeHost}
          accessibilityLabel={t('tv.menu.closeMenu')}
          hasTVPreferredFocus={tvRemote}
          onPress={close}
          style={menuButtonStyle(side)}
        >
          <Icon name="close" size={Math.max(16, Math.round(0.58 * side))} color={color} />
        </TvButton>
        {isShown && (
          <View role="menu" style={[styles.panel, {minWidth: scaled(248), maxWidth: scaled(320)}]}>
            {menu.launcherMenuItems.map(({id, icon, label, menuBadgeDot}) => {
              // 'reload' is an action and not a page, so it is never marked as the current one.
              const isActive = id !== 'reload' && id === homeSection
              const tint = isActive ? '#F8FBFF' : color
              return (
                <TvButton
                  key={id}
                  variant="row"
                  accessibilityLabel={label}
                  onPress={choose(() => menu.onLauncherMenuSelect(id))}
                  style={[styles.row, isActive && styles.activeRow]}
                >
                  <View style={styles.content}>
                    <Icon name={icon} size={scaled(20)} color={isActive ? tint : '#A8B3C7'} />
                    <Text style={[styles.label, {color: tint, fontSize}, isActive && styles.activeLabel]}>
                      {label}
                    </Text>
                    {menuBadgeDot && <View style={[styles.dot, {width: scaled(8), height: scaled(8)}]} />}
                  </View>
                </TvButton>
              )
            })}
            {menu.showTvLogout && (
              <>
                <View style={styles.line} />
                <TvButton
                  variant="row"
                  accessibilityLabel={t('tv.menu.logout')}
                  onPress={choose(askToLogOut)}
                  style={styles.row}
                >
                  <View style={styles.content}>
                    <Icon name="log-out-outline" size={scaled(20)} color="#fca5a5" />
                    <Text style={[styles.label, styles.logout, {fontSize: scaled(15)}]}>
                      {t('tv.menu.logout')}
                    </Text>
                  </View>
                </TvButton>
              </>
            )}
          </View>
        )}
      </View>
    </Modal>
  )
}

/**
 * With box-none the place view takes no touches itself: a tap in the gap between button and panel
 * reaches the backdrop and closes the menu.
 */
const styles = StyleSheet.create({
  hidden: {opacity: 0},
  backdrop: {position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.35)'},
  place: {position: 'absolute', gap: 8, pointerEvents: 'box-none'},
  panel: {
    paddingVertical: 8,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.12)',
    backgroundColor: '#0c0c0e',
    boxShadow: '0px 12px 32px rgba(0, 0, 0, 0.55)',
  },
  row: {
    minHeight: 46,
    justifyContent: 'center',
    marginHorizontal: 6,
    paddingHorizontal: 12,
  },
  // With a remote the control centres what it holds.
  content: {width: '100%', flexDirection: 'row', alignItems: 'center', gap: 12},
  activeRow: {backgroundColor: 'rgba(255, 255, 255, 0.1)'},
  label: {flexShrink: 1, fontWeight: '600'},
  activeLabel: {fontWeight: '800'},
  dot: {marginLeft: 'auto', borderRadius: 999, backgroundColor: '#22c55e'},
  line: {height: 1, marginVertical: 6, backgroundColor: 'rgba(148, 163, 184, 0.25)'},
  logout: {color: '#fca5a5', fontWeight: '700'},
})
