/*
 * Lays a branded splash over the home while it is told to be visible, then fades it out before
 * removing it. Two nested motions run together, opacity outside and a slight scale inside. The
 * component remembers whether it is still drawn and which label it last showed, because both have
 * to outlive the moment when visible turns false.
 */
import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {resolveCompanyAwareAppName, resolvePackagedAppId} from '../config/packagedApps'
import {resolveCompanyThemeShell} from '../config/themeShells'
import {MotionView} from '../platform/MotionView'
import {useLook} from '../theme/lookContext'
import {resolveAppBackgroundColor, resolvePrimaryColor} from '../theme/themeColors'
import {useScreenCover} from '../ui/screenCover'
import {AppBrandSplash} from './AppBrandSplash'

type ModuleSwitchSplashProps = {
  visible: boolean
  label?: string
  companyKey?: string
}

/**
 * Shared by both closing motions and by the timer that removes the splash, so that it isn't taken
 * away in mid-fade.
 */
const FADE_OUT_MS = 480

/** Covers the home while a module's screen is made. */
export function ModuleSwitchSplash({visible, label = '', companyKey = ''}: ModuleSwitchSplashProps) {
  const look = useLook()
  // Stays true through the fade, after visible has already turned false.
  const [isDrawn, setIsDrawn] = useState(visible)
  // While it fades, the home has no module whose label it could show.
  const [shownLabel, setShownLabel] = useState(label)
  // Follows visible and not isDrawn, so the cover is given up when the fade begins rather than
  // when it ends.
  useScreenCover(visible)
  // Setting state during the render makes React render again at once, before the children are
  // drawn. Each condition turns false after its own update, so this doesn't loop.
  if (visible && !isDrawn) setIsDrawn(true)
  if (visible && shownLabel !== label) setShownLabel(label)

  // If the splash is called back within the 480 ms, the cleanup cancels the timer, and the old
  // fade can't remove the new splash.
  useEffect(() => {
    if (visible || !isDrawn) return
    const timer = setTimeout(() => setIsDrawn(false), FADE_OUT_MS)
    return () => clearTimeout(timer)
  }, [visible, isDrawn])
  if (!visible && !isDrawn) return null

  // A blank company key falls back to the packaged app's id. The look's own name and logo still go
  // before the brand's.
  const brand = resolveCompanyThemeShell(companyKey.trim() || resolvePackagedAppId())
  return (
    <View style={[styles.layer, !visible && styles.untouchable]}>
      <MotionView
        poses={visible ? [{opacity: 0}, {opacity: 1}] : [{opacity: 1}, {opacity: 0}]}
        durationMs={visible ? 280 : FADE_OUT_MS}
        easing={visible ? 'out' : 'cubic'}
        style={styles.fill}
      >
        <MotionView
          poses={visible ? [{scale: 1.03}, {scale: 1}] : [{scale: 1}, {scale: 1.04}]}
          durationMs={visible ? 420 : FADE_OUT_MS}
          easing={visible ? 'out' : 'in'}
          style={styles.fill}
        >
          <AppBrandSplash
            compact
            loading
            showVersion={false}
            companyName={resolveCompanyAwareAppName({
              appName: look.appName || brand.appName,
              companyKey,
            })}
            subtitle={shownLabel}
            logoUrl={look.logoUrl || brand.logoUrl}
            logoSize={look.logoSize}
            accentColor={resolvePrimaryColor(look)}
            backgroundColor={resolveAppBackgroundColor(look)}
            companyKey={companyKey}
          />
        </MotionView>
      </MotionView>
    </View>
  )
}

/**
 * While it fades, the layer lets touches through to the home beneath.
 */
const styles = StyleSheet.create({
  layer: {position: 'absolute', inset: 0, zIndex: 900},
  untouchable: {pointerEvents: 'none'},
  fill: {flex: 1},
})
