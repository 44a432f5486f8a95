/*
 * Draws the page on which a viewer picks, creates or deletes a screen after logging in.
 * useScreenSelection holds the data and the actions, and this code turns its flags into views: a
 * loader, the row of tiles, the name box, an error, a busy line and the closing veil. Once
 * isLeaving turns true, the veil plays and a timer then hands the login's token to onComplete.
 * Nearly all measures go through size, which applies the zoom, while the breakpoints look at the
 * width with the zoom taken out.
 */
import {useEffect, useEffectEvent} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {MotionView} from '../../platform/MotionView'
import {gradientStyle} from '../../ui/gradientStyle'
import {Icon} from '../../ui/Icon'
import {isPageNew} from '../../ui/newPageGuard'
import {RingedTextInput} from '../../ui/RingedTextInput'
import {useTvRemote} from '../../ui/TVNavigationProvider'
import {tileTextZoom} from '../../ui/tokens'
import {useBackStep} from '../../ui/useBackStep'
import {useReturningFocus} from '../../ui/useReturningFocus'
import {rowTrap} from '../../ui/useRowTrap'
import {useTvZoom} from '../../ui/useTvZoom'
import {MinimalAccessLoader} from '../MinimalAccessLoader'
import type {PendingLogin} from '../useTvLogin'
import {CircleTile} from './CircleTile'
import {pickScreenIcon} from './pickScreenIcon'
import {GhostButton, GradientButton} from './selectionButtons'
import {useScreenSelection} from './useScreenSelection'

type TvScreenSelectorProps = {
  companyKey: string
  /**
   * Its token and rememberSession are handed on to onComplete unchanged; the whole object also
   * goes to useScreenSelection.
   */
  login: PendingLogin
  /**
   * Called when the exit is over, not at the moment a screen is chosen.
   */
  onComplete: (token: string, rememberSession: boolean) => void
}

/**
 * Shared by the timer and the veil's fade. With two different values the page would be left in the
 * middle of the fade, or stand there uncovered after it.
 */
const EXIT_MS = 400
/**
 * Used three times: as the page's padding, as a negative margin that lets the row of tiles run out
 * over that padding, and as the row's inner padding that brings the first tile back in line with
 * the title. The three have to stay equal.
 */
const PAGE_PADDING = 24

/** After a login: which of the account's screens is this device? Its look is the same for every company. */
export function TvScreenSelector({companyKey, login, onComplete}: TvScreenSelectorProps) {
  // The tiles, the keyboard's done key and both buttons of the name box call this object's
  // functions directly, so what is allowed while something runs is decided there and not here.
  const selection = useScreenSelection(companyKey, login)
  // isRead chooses the last tile: the one for a new screen when true, a retry when false. A limit
  // of null leaves the counter at "Pantallas 2", where a limit of 5 gives "Pantallas 2 / 5". The
  // error text is also the key of its view, so a different message slides in afresh while the same
  // one stays put.
  const {list, limit, isRead, isFull, isBusy, isLeaving, error, activatingId, isCreating} = selection
  const window = useWindowDimensions()
  // Only the top inset is used, and it is added after zooming, as it is a real measure of the
  // window: at zoom 1.5 with an inset of 30 the top padding is 36 + 30 = 66.
  const insets = useSafeAreaInsets()
  // Without a remote no tile claims the first focus.
  const isRemote = useTvRemote()
  const zoom = useTvZoom()
  // Rounds to whole units: a title of 25 at zoom 1.5 is 37.5 and becomes 38.
  const size = (value: number) => Math.round(value * zoom)
  // The width as it would be at zoom 1, so a zoomed page picks the layout that really fits. A
  // window of 1920 at zoom 1.5 counts as 1280: it gets the wide texts and tiles of 180, which size
  // turns into 270.
  const width = window.width / zoom
  // Wide from 1200 up, compact below 560, the middle set in between.
  const text = width >= 1200 ? wideTexts : width < 560 ? compactTexts : texts
  // The steps differ from those of the texts: at a width of 540 a tile of 136 stands beside
  // compact texts, and only below 520 does it shrink to 114. Spread into each tile, so all of them
  // share one diameter and zoom.
  const tile = {size: size(width >= 1200 ? 180 : width >= 800 ? 156 : width >= 520 ? 136 : 114), zoom}

  // Reads the props when the timer fires. With onComplete as a dependency instead, a parent that
  // passes a new function on each render would start the wait again each time.
  const complete = useEffectEvent(() => onComplete(login.token, login.rememberSession))
  useEffect(() => {
    if (!isLeaving) return
    const timer = setTimeout(() => complete(), EXIT_MS)
    // If the page goes away during the exit, or isLeaving turns false, onComplete isn't called.
    return () => clearTimeout(timer)
  }, [isLeaving])

  // Active only while the name box is open, with the same closing function as its cancel button.
  useBackStep(selection.closeCreation, {isOpen: isCreating})
  // The row reports each element that takes the focus, so the tile that opened the name box is
  // known when the box closes. Only in use with a remote.
  const rememberTile = useReturningFocus({isCovered: isCreating, isActive: isRemote})

  // Has to stay below all the hooks: React needs the same hooks in the same order on each render,
  // also on those that show just the loader.
  if (selection.isLoading) return <MinimalAccessLoader />
  return (
    <View style={styles.page}>
      <View
        style={[styles.fill, gradientStyle('linear-gradient(135deg, #000, rgba(255,255,255,0.07), #000)')]}
      />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          styles.scrolled,
          {padding: size(PAGE_PADDING), paddingTop: size(PAGE_PADDING) + insets.top},
        ]}
      >
        <MotionView
          poses={[
            {opacity: 0, y: 18},
            {opacity: 1, y: 0},
          ]}
          durationMs={360}
          easing="out"
          style={[styles.column, {maxWidth: size(920), gap: size(14)}]}
        >
          <View style={styles.header}>
            <View style={styles.titles}>
              <Text role="heading" style={[styles.title, {fontSize: size(text.title)}]}>
                Selecciona tu pantalla
              </Text>
              <Text style={[styles.subtitle, {fontSize: size(text.subtitle)}]}>
                Toca una pantalla para continuar o agrega una nueva.
              </Text>
            </View>
            {isRead && (
              <Text style={[styles.counter, {fontSize: size(text.counter), paddingHorizontal: size(14)}]}>
                {`Pantallas ${list.length}${limit === null ? '' : ` / ${limit}`}`}
              </Text>
            )}
          </View>

          <ScrollView
            horizontal
            onFocus={event => rememberTile(event.target)}
            showsHorizontalScrollIndicator={false}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={[
              styles.tiles,
              {gap: size(14), paddingHorizontal: size(PAGE_PADDING), paddingVertical: size(12)},
            ]}
            // Its tiles glow, and leave at the window's edge.
            style={[styles.rail, {marginHorizontal: -size(PAGE_PADDING)}]}
          >
            {list.map((screen, index) => {
              // An empty name falls back too, not only a missing one. The same text is drawn on
              // the tile and used in both spoken labels.
              const name = screen.nombrePantalla || 'Pantalla'
              // Ids are compared as text, since activatingId is a string: an id of 7 matches '7'.
              // The selected tile shows the check mark and the activating hint, and isn't dimmed
              // while the others are.
              const isSelected = activatingId === String(screen.id)
              // Exactly one tile claims the first focus with a remote: the one at index 0, or the
              // tile after the list when the list is empty. That last tile takes list.length as
              // its index and so follows the others in the entrance.
              return (
                <CircleTile
                  key={String(screen.id)}
                  {...tile}
                  index={index}
                  isSelected={isSelected}
                  isFirst={isRemote && index === 0}
                  isBusy={isBusy}
                  label={`Usar pantalla ${name}`}
                  onPress={() => selection.choose(screen)}
                  deleteLabel={`Eliminar ${name}`}
                  onDelete={() => selection.remove(screen)}
                >
                  <Text allowFontScaling={false} style={{fontSize: size(34)}}>
                    {pickScreenIcon(screen)}
                  </Text>
                  <Text
                    numberOfLines={2}
                    maxFontSizeMultiplier={tileTextZoom}
                    style={[styles.name, {fontSize: size(14)}]}
                  >
                    {name}
                  </Text>
                  {isSelected && (
                    <Text maxFontSizeMultiplier={tileTextZoom} style={[styles.hint, {fontSize: size(11)}]}>
                      Activando…
                    </Text>
                  )}
                </CircleTile>
              )
            })}
            {isRead ? (
              <CircleTile
                {...tile}
                index={list.length}
                isFirst={isRemote && list.length === 0}
                isBusy={isBusy}
                disabled={isFull}
                outline={isFull ? 'dim' : 'dashed'}
                isPulsing={list.length === 0 && !isFull && !isCreating}
                label={isFull ? 'Límite de pantallas alcanzado' : 'Crear una pantalla nueva'}
                onPress={selection.openCreation}
              >
                <Text
                  allowFontScaling={false}
                  style={[styles.plus, {fontSize: size(34), lineHeight: size(40)}]}
                >
                  +
                </Text>
                <Text maxFontSizeMultiplier={tileTextZoom} style={[styles.name, {fontSize: size(14)}]}>
                  {isFull ? 'Límite alcanzado' : 'Nueva pantalla'}
                </Text>
              </CircleTile>
            ) : (
              <CircleTile
                {...tile}
                index={list.length}
                isFirst={isRemote && list.length === 0}
                isBusy={isBusy}
                label="Reintentar"
                onPress={selection.reload}
              >
                <Icon name="refresh" size={size(34)} />
                <Text maxFontSizeMultiplier={tileTextZoom} style={[styles.name, {fontSize: size(14)}]}>
                  Reintentar
                </Text>
              </CircleTile>
            )}
          </ScrollView>

          {isRead && list.length === 0 && (
            <View style={styles.empty}>
              <Text style={{fontSize: size(30)}}>📺</Text>
              <Text style={[styles.emptyTitle, {fontSize: size(16)}]}>Todavía no tienes pantallas.</Text>
              <Text style={[styles.subtitle, {fontSize: size(14)}]}>
                Crea la primera con el botón “Nueva pantalla”.
              </Text>
            </View>
          )}

          {isCreating && (
            <MotionView
              poses={[
                {opacity: 0, y: 12},
                {opacity: 1, y: 0},
              ]}
              durationMs={260}
              easing="out"
              style={[styles.creation, {padding: size(14), maxWidth: size(460)}]}
            >
              <View {...rowTrap} style={{gap: size(8)}}>
                <Text style={[styles.fieldLabel, {fontSize: size(14)}]}>Nombre de la pantalla</Text>
                <RingedTextInput
                  aria-label="Nombre de la pantalla"
                  autoFocus
                  value={selection.newName}
                  onChangeText={selection.setNewName}
                  // The OK that opened the box may have been pressed twice.
                  onSubmitEditing={() => !isPageNew() && selection.create()}
                  submitBehavior="submit"
                  blurOnSubmit={false}
                  returnKeyType="done"
                  maxLength={100}
                  editable={!isBusy}
                  placeholder="Ej. Sala principal"
                  placeholderTextColor="#7c7c7c"
                  style={[
                    styles.field,
                    {fontSize: size(16), minHeight: size(48), paddingHorizontal: size(14)},
                  ]}
                />
                <GradientButton
                  label="Guardar y continuar"
                  zoom={zoom}
                  isBusy={isBusy}
                  onPress={selection.create}
                />
                <GhostButton label="Cancelar" zoom={zoom} isBusy={isBusy} onPress={selection.closeCreation} />
              </View>
            </MotionView>
          )}

          {error ? (
            <MotionView
              key={error}
              poses={[
                {opacity: 0, x: -8},
                {opacity: 1, x: 0},
              ]}
              durationMs={240}
              easing="out"
            >
              <Text role="alert" style={[styles.error, {fontSize: size(15)}]}>
                {error}
              </Text>
            </MotionView>
          ) : null}
          {isBusy && (
            <View style={styles.busy}>
              <ActivityIndicator color="#FFFFFF" />
              <Text style={[styles.subtitle, {fontSize: size(14)}]}>Procesando…</Text>
            </View>
          )}
        </MotionView>
      </ScrollView>
      {isLeaving && (
        <MotionView
          poses={[{opacity: 0}, {opacity: 1}, {opacity: 0}]}
          durationMs={EXIT_MS}
          easing="out"
          style={[styles.fill, styles.veil]}
        >
          <ActivityIndicator size="large" color="#FFFFFF" />
          <Text style={[styles.emptyTitle, {fontSize: size(16)}]}>Cargando dashboard…</Text>
        </MotionView>
      )}
    </View>
  )
}

/**
 * Font sizes at zoom 1 for widths from 560 up to 1200; size scales them where they are used.
 */
const texts = {title: 25, subtitle: 15, counter: 13}
const compactTexts = {title: 19, subtitle: 13, counter: 12}
/**
 * At zoom 1.5 the title of 30 is drawn at 45.
 */
const wideTexts = {title: 30, subtitle: 17, counter: 14}

/**
 * In scrolled, flexGrow centres a short page in the window and still lets a tall one scroll. The
 * rail has flexGrow 0 so that the sideways list takes no more height than its tiles, while tiles
 * grows to fill the row's width. The veil adds only its colour and centring and relies on fill,
 * set beside it, to cover the page.
 */
const styles = StyleSheet.create({
  page: {flex: 1, width: '100%', backgroundColor: '#000000'},
  fill: {position: 'absolute', inset: 0},
  scrolled: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  column: {width: '100%'},
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    gap: 14,
  },
  titles: {flexGrow: 1, flexShrink: 1, flexBasis: 150, gap: 6},
  title: {color: '#FFFFFF', fontWeight: '800'},
  subtitle: {color: '#B8B8B8'},
  counter: {
    // Devices take the basis of a row's only flexible child for 0.
    flexShrink: 1,
    paddingVertical: 7,
    borderRadius: 999,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.22)',
    color: '#FFFFFF',
    fontWeight: '700',
  },
  rail: {flexGrow: 0},
  tiles: {flexGrow: 1, alignItems: 'center'},
  name: {color: '#FFFFFF', fontWeight: '700', textAlign: 'center'},
  hint: {color: '#D4D4D4', fontWeight: '600'},
  plus: {color: '#FFFFFF', fontWeight: '300'},
  empty: {alignItems: 'center', gap: 6},
  emptyTitle: {color: '#FFFFFF', fontWeight: '700'},
  creation: {
    width: '100%',
    borderRadius: 18,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.16)',
    backgroundColor: '#0d0d0d',
  },
  fieldLabel: {color: '#FFFFFF', fontWeight: '700'},
  field: {
    borderRadius: 12,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.22)',
    backgroundColor: '#000000',
    color: '#FFFFFF',
  },
  error: {color: '#ff6b6b', fontWeight: '600'},
  busy: {flexDirection: 'row', alignItems: 'center', gap: 10},
  veil: {alignItems: 'center', justifyContent: 'center', gap: 16, backgroundColor: 'rgba(0, 0, 0, 0.85)'},
})
