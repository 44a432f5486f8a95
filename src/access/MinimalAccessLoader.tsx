import {ActivityIndicator, Image, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {MotionView} from '../platform/MotionView'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import type {SplashProps} from '../theme/splashTheme'
import {withHexAlpha} from '../theme/toColor'
import {useTvZoom} from '../ui/useTvZoom'

/** A full screen in the company's splash colours while it isn't settled whether the viewer gets in. */
export function MinimalAccessLoader({splash = {}}: {splash?: SplashProps}) {
  const {width, height} = useWindowDimensions()
  const side = resolveLoaderDiameter(width, height)
  const zoom = useTvZoom()
  const circle = {width: side, height: side, borderRadius: side / 2}
  const ground = splash.backgroundColor?.trim() || '#0a0f18'
  const spinnerColor = splash.spinnerColor?.trim() || '#3B82F6'
  const logoUrl = splash.logoUrl?.trim()

  return (
    <View style={[styles.root, {backgroundColor: ground}]}>
      <MotionView
        poses={[
          {scale: 0.92, opacity: 0.35},
          {scale: 1.08, opacity: 0.08},
          {scale: 0.92, opacity: 0.35},
        ]}
        durationMs={1800}
        easing="sine"
        repeats
        style={[styles.ring, circle, {borderColor: withHexAlpha(spinnerColor, '33')}]}
      />
      {logoUrl ? (
        <View style={[styles.sphere, circle, {borderColor: withHexAlpha(spinnerColor, '66')}]}>
          <Image source={{uri: logoUrl}} style={styles.logo} resizeMode="contain" />
        </View>
      ) : null}
      <ActivityIndicator size="large" color={spinnerColor} />
      <Text
        style={[
          styles.text,
          {color: splash.textColor?.trim() || pickReadableAccentOn(ground, '#94A3B8'), fontSize: 14 * zoom},
        ]}
      >
        {splash.text?.trim() || 'Cargando…'}
      </Text>
    </View>
  )
}

function resolveLoaderDiameter(width: number, height: number): number {
  return Math.max(180, Math.min(540, Math.round(0.72 * Math.min(width, height))))
}

const styles = StyleSheet.create({
  root: {flex: 1, width: '100%', alignItems: 'center', justifyContent: 'center', overflow: 'hidden'},
  ring: {position: 'absolute', borderWidth: 2, pointerEvents: 'none'},
  sphere: {borderWidth: 3, marginBottom: 18, overflow: 'hidden', backgroundColor: 'rgba(255,255,255,0.04)'},
  logo: {width: '100%', height: '100%'},
  text: {marginTop: 12, fontWeight: '600', textAlign: 'center', paddingHorizontal: 24},
})
