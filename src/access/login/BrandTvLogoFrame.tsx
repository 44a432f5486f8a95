/*
 * Draws the login logo inside a television made of plain views: a padded bezel around a dark
 * screen, then a neck and a foot. The measures that vary come from screenWidth, so the caller
 * scales the set with one number. Bezel padding, neck and corner radii stay fixed, and the whole
 * set is therefore a little wider and taller than the screen itself.
 */
import {StyleSheet, View} from 'react-native'
import {gradientStyle} from '../../ui/gradientStyle'
import {nativeShadowStyle} from '../../ui/nativeShadowStyle'
import {LoginLogo} from './LoginLogo'
import type {LoginLayoutProps} from './loginLayout.types'

/** The company's logo on a television set. */
export function BrandTvLogoFrame({form, screenWidth}: {form: LoginLayoutProps; screenWidth: number}) {
  // A 16:9 screen: a width of 400 gives a height of 225, a logo area of 296 by 153 and a foot 88
  // wide. The foot stops shrinking at 56, below a width of about 255.
  const screenHeight = Math.round(0.5625 * screenWidth)
  return (
    <View style={styles.set}>
      <View style={styles.bezel}>
        <View
          style={[
            styles.screen,
            {width: screenWidth, height: screenHeight},
            gradientStyle('linear-gradient(to bottom, #10151d, #040506)'),
          ]}
        >
          <View
            style={[
              styles.sheen,
              gradientStyle('linear-gradient(160deg, rgba(255,255,255,0.1), transparent)'),
            ]}
          />
          <LoginLogo form={form} style={{width: 0.74 * screenWidth, height: 0.68 * screenHeight}} />
        </View>
      </View>
      <View style={styles.neck} />
      <View style={[styles.foot, {width: Math.max(56, 0.22 * screenWidth)}]} />
    </View>
  )
}

const styles = StyleSheet.create({
  set: {alignItems: 'center'},
  bezel: {
    padding: 9,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.12)',
    backgroundColor: '#0b0d11',
    ...nativeShadowStyle({offsetY: 18, opacity: 0.45, radius: 40, elevation: 12}),
  },
  screen: {alignItems: 'center', justifyContent: 'center', borderRadius: 10, overflow: 'hidden'},
  sheen: {position: 'absolute', top: 0, right: 0, left: 0, height: '45%'},
  neck: {width: 26, height: 12, backgroundColor: '#0b0d11'},
  foot: {height: 6, borderRadius: 3, backgroundColor: '#14171d'},
})
